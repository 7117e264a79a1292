// Who has saved a territory's plan, and in which order: a copy that was changed on a device must not undo what was
// saved since it was made.
import type { MadeFrom, PlanSaving } from '@/planning/savings'
import type { Employee } from '../company'
import { featureState, refuse, type Asker } from './handler'
import { businessOf } from './places'

interface Saving {
  by: Employee
  /** The `TEMP_REQUEST_CODE`, which begins with the time; not a number when it didn't come from a device. */
  sentAs: number
}

type Request = MadeFrom & { TEMP_REQUEST_CODE?: string }

const savingsOf = featureState(() => new Map<string, Saving[]>())

/** `code` is the plan's request code, which both businesses may use. */
export function planSavings({ company, user }: Asker, code: string) {
  const all = savingsOf(company)
  const plan = `${businessOf(user)} ${code}`
  const savings = all.get(plan) ?? []

  /** A device's own earlier sendings were made from the same copy. */
  function newerThan({ Saving_Code, TEMP_REQUEST_CODE = 'Infinity' }: Request) {
    const isOwnEarlier = ({ by, sentAs }: Saving) => by === user && sentAs < parseFloat(TEMP_REQUEST_CODE)
    return Saving_Code === undefined
      ? undefined
      : savings.slice(Number(Saving_Code)).findLast((saving) => !isOwnEarlier(saving))
  }

  return {
    fieldsFor: (request: Request): PlanSaving => ({
      Saving_Code: String(savings.length),
      Saved_Since: newerThan(request)?.by.name,
    }),

    /** Call it before a plan is changed. A request that names no saving is taken as it comes. */
    check(request: Request) {
      const newer = newerThan(request)
      if (!newer) return
      const Saved_Since = newer.by.name
      refuse(`${Saved_Since} has saved another plan since this one was begun.`, { Saved_Since })
    },

    note({ TEMP_REQUEST_CODE = '' }: Request) {
      all.set(plan, [...savings, { by: user, sentAs: parseFloat(TEMP_REQUEST_CODE) }])
    },
  }
}
