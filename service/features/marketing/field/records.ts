// What the field force has done and planned. Each kind is seeded at first use, and keyed by its id.
import type { EventEntries } from '@/features/marketing/events/contract'
import type { FollowUpEntries } from '@/features/marketing/demos/contract'
import type { FieldPhotos, Findings } from '@/features/marketing/pests/contract'
import type { Crop, Day, Employee, Month, Product, Territory } from '../../../company'
import type { Approvable } from '../../../server/approvals'
import { type Context } from '../../../server/handler'
import { recordsIn, requireOwn, type MarketingPlace } from '../scope'
import type { Kind } from './kinds'
import type { Farmer, Village } from '../countryside'
import type { Register } from '../../../server/register'

export interface FieldRecord {
  id: string
  place: MarketingPlace
  /** The first, where it lasts several. */
  day: Day
  author: Employee
}

export interface Meeting extends FieldRecord {
  type: string
  village: Village
  farmers: Farmer[]
  spot: string
  chair: string
  organizer: string
  speaker: string
  objective: string
  status: string
  remarks: string
  photo: string
  audio: string
}

export interface Demo extends FieldRecord {
  name: string
  village: Village
  farmers: Farmer[]
  product: Product
  time: string
  observer: string
  remarks: string
  reminder?: Day
  photo: string
  followUp?: { day: Day } & Omit<FollowUpEntries, 'ACTUAL_FOLLOWUP_DATE'>
}

export interface FieldEvent extends FieldRecord {
  name: string
  lastDay: Day
  farmersReached: number
  expenditure: number
  /** The rest of the report, as it was sent. */
  report: Partial<Omit<EventEntries, 'isApp'>>
}

export interface PestReport extends FieldRecord {
  village: Village
  crop: Crop
  findings: Findings
  photos: FieldPhotos
}

export interface Planned {
  kind: Kind
  units: number
}

export interface Plan extends FieldRecord {
  month: Month
  rows: Planned[]
}

export interface Tracked extends FieldRecord {
  kind: Kind
  village: Village
  remarks: string
}

export interface Scheduled extends Omit<FieldRecord, 'place'> {
  title: string
  kind: Kind
  lastDay: Day
  /** As 09:05. */
  fromTime: string
  toTime: string
  isAllDay: boolean
  territories: Territory[]
  /** The employee codes of those who are blocked or notified. */
  participants: string[]
  /** As they were sent. */
  options?: { EventTypeId: string; Repeat: string; Reminder: string }
}

export interface Campaign extends FieldRecord, Approvable {
  name: string
  lastDay: Day
  crops: Crop[]
  budget: number
  remarks: string
  products: { product: Product; quantity: number }[]
  rows: Planned[]
}

/** Refuses a record outside the user's territories. */
export function ownRecord<Kept extends FieldRecord>(context: Context, register: Register<Kept>, id: string) {
  const record = register.get(id)
  requireOwn(context, record.place)
  return record
}

/** The latest first; of one day, the last stored. */
export const latestIn = <Kept extends FieldRecord>(register: Register<Kept>, places: Set<MarketingPlace>) =>
  recordsIn(register, places)
    .reverse()
    .sort((a, b) => Number(a.day < b.day) - Number(a.day > b.day))
