import type { Day } from './types'

const msPerDay = 86_400_000

// The ledgers convert the same few hundred days half a million times, and Date is slow at it.
const numbers = new Map<Day, number>()
const days = new Map<number, Day>()

function numberOf(day: Day) {
  let number = numbers.get(day)
  if (number === undefined) numbers.set(day, (number = Date.parse(day) / msPerDay))
  return number
}

function dayAt(number: number) {
  let day = days.get(number)
  if (day === undefined) days.set(number, (day = new Date(number * msPerDay).toISOString().slice(0, 10)))
  return day
}

/** The day on the local calendar. */
export function dayOf(date: Date): Day {
  return dayAt(Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / msPerDay)
}

/** As requests and replies carry it: day, month, year. */
export const dateText = (day: Day) => `${day.slice(8)}-${day.slice(5, 7)}-${day.slice(0, 4)}`

export function addDays(day: Day, count: number): Day {
  return dayAt(numberOf(day) + count)
}

export function daysBetween(from: Day, to: Day): number {
  return numberOf(to) - numberOf(from)
}

export const earlierOf = (one: Day, other: Day) => (one < other ? one : other)
export const laterOf = (one: Day, other: Day) => (one > other ? one : other)

export function yearBefore(day: Day): Day {
  return `${Number(day.slice(0, 4)) - 1}${day.slice(4).replace('-02-29', '-02-28')}`
}

/** Financial years run from April to March. */
export function financialYearStart(day: Day): Day {
  const april = `${day.slice(0, 4)}-04-01`
  return day < april ? yearBefore(april) : april
}
