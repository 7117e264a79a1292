// What several kinds of field work read from a request.
import type { Day } from '../../../company'
import { dayOfText } from '../../../server/dates'
import { refuse, type Context } from '../../../server/handler'
import { cropsOf, villageIn } from '../records'
import { ownPlace } from '../scope'
import type { Village } from '../countryside'

/**
 * Drops empty pieces and repeats but keeps the order of first mention, so "a,,b,a" gives a and b.
 * A list left out gives an empty array, not an error.
 */
export const codesOf = (list = '') => [...new Set(list.split(',').filter(Boolean))]

/** Who reports it, and from where. */
export function reportedFrom(context: Context, territoryCode: string, villageId: string) {
  const place = ownPlace(context, territoryCode)
  return { author: context.user, place, village: villageIn(context, villageId, place) }
}

/**
 * One unknown id refuses the whole request, so a record is not stored with only some of its
 * farmers.
 */
export const farmersNamed = ({ farmers, name }: Village, ids: string) =>
  codesOf(ids).map(
    (id) => farmers.find((farmer) => farmer.id === id) ?? refuse(`Farmer ${id} does not live in ${name}.`),
  )

export const cropNamed = ({ company }: Context, id: string) =>
  cropsOf(company).find(({ code }) => code === id) ?? refuse('Please choose a crop.')

export const productNamed = ({ company, user }: Context, productCode: string) =>
  company.products.find(({ code, lob }) => code === productCode && user.lobs.includes(lob)) ??
  refuse('Please choose a product.')

/**
 * Both days belong to the period, so one that starts and ends on the same day passes. Only an end
 * before the start is refused.
 */
export function periodOf(from: string, to: string): { day: Day; lastDay: Day } {
  const period = { day: dayOfText(from), lastDay: dayOfText(to) }
  return period.lastDay < period.day ? refuse('It cannot end before it starts.') : period
}
