import type { Page } from '@playwright/test'
import { toDateText } from '../../src/core/dates'
import { pick, selectField } from './choices'
import { pictureFile } from './customerSteps'
import { button, card, field } from './tova'

export interface Spot {
  territory: string
  village: string
}

export const audioFile = { name: 'talk.mp3', mimeType: 'audio/mpeg', buffer: Buffer.from('some sound') }

export function fillDay(page: Page, label: string, daysFromToday = 0) {
  const date = new Date()
  date.setDate(date.getDate() + daysFromToday)
  return field(page, label).fill(toDateText(date).split('-').reverse().join('-'))
}

export async function pickSpot(page: Page, { territory, village }: Spot) {
  await pick(page, 'Territory', territory)
  await pick(page, 'Village', village)
}

export async function fillMeeting(page: Page, spot: Spot) {
  await pick(page, 'Meeting Type', 'Spot Meeting')
  await fillDay(page, 'Meeting Date')
  await pickSpot(page, spot)
  await field(page, 'Meeting Spot').fill('Old Well')
  await field(page, 'Meeting Photo').setInputFiles(pictureFile('meeting.png'))
  await field(page, 'Audio Clip').setInputFiles(audioFile)
}

export interface Shown {
  line: string
  group: string
  product: string
}

export async function fillDemo(page: Page, spot: Spot, { line, group, product }: Shown) {
  await field(page, 'Demo Name').fill('Strip Trial')
  await fillDay(page, 'Demo Date')
  await pickSpot(page, spot)
  await pick(page, 'Line of Business', line)
  await pick(page, 'Product Group', group)
  await pick(page, 'Product', product)
  await field(page, 'Demo Photo').setInputFiles(pictureFile('demo.png'))
}

export async function fillEvent(page: Page, { territory }: Spot) {
  await field(page, 'Event Name').fill('Monsoon Fair')
  await pick(page, 'Territory', territory)
  await fillDay(page, 'From Date')
  await fillDay(page, 'To Date')
  await field(page, 'Farmers Reached').fill('1250')
  await pick(page, 'Activity', 'Farmer Contact')
  await field(page, 'Event Photo').setInputFiles(pictureFile('fair.png'))
}

export async function fillPestReport(page: Page, spot: Spot) {
  await pickSpot(page, spot)
  await pick(page, 'Crop', 'Cotton')
  await field(page, 'Insects').fill('Mealybug')
  for (const [index, level] of ['Low', 'High', 'Medium'].entries())
    await pick(page, `Field ${index + 1}`, level)
  await field(page, 'Field Photo 2').setInputFiles(pictureFile('field.png'))
}

export async function fillPlan(page: Page, { territory }: Spot) {
  await pick(page, 'Month', new Date().toLocaleDateString('en-US', { month: 'short', year: 'numeric' }))
  await pick(page, 'Territory', territory)
  await pick(page, selectField(card(page, 'Activity 1'), 'Activity'), 'Demonstration')
  await card(page, 'Activity 1').getByLabel('Planned Units').fill('77')
}

export async function fillActivity(page: Page, spot: Spot) {
  await pick(page, 'Activity', 'Farmer Day')
  await pickSpot(page, spot)
}

export async function fillSchedule(page: Page, location: string) {
  await field(page, 'Title').fill('Seed Day')
  await pick(page, 'Activity', 'Fair / Event')
  await pick(page, 'Locations', location)
  await fillDay(page, 'From Date')
  await field(page, 'From Time').fill('09:05')
  await fillDay(page, 'To Date')
  await field(page, 'To Time').fill('17:30')
}

export async function fillCampaign(page: Page, name: string, { territory }: Spot) {
  await button(page, 'Plan Campaign').click()
  await field(page, 'Campaign Name').fill(name)
  await pick(page, 'Territory', territory)
  await fillDay(page, 'From Date')
  await fillDay(page, 'To Date', 20)
  await field(page, 'Expense Budget (₹)').fill('45000')
}
