// Who has saved a territory's plan, and in which order: neither a copy that was changed on a device nor a page that was
// left open may undo what was saved since it was read.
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

const sentAsOf = ({ TEMP_REQUEST_CODE = '' }: Request) => parseFloat(TEMP_REQUEST_CODE)

const savingsOf = featureState(() => new Map<string, Saving[]>())

/** `code` is the plan's request code, which both businesses may use. */
export function planSavings({ company, user }: Asker, code: string) {
  const all = savingsOf(company)
  const plan = `${businessOf(user)} ${code}`
  const savings = all.get(plan) ?? []

  /** What the user's device has sent before `sentAs` was made from the same copy. */
  function newerThan({ Saving_Code }: MadeFrom, sentAs: number) {
    const isOwnEarlier = (saving: Saving) => saving.by === user && saving.sentAs < sentAs
    return Saving_Code
      ? savings.slice(Number(Saving_Code)).findLast((saving) => !isOwnEarlier(saving))
      : undefined
  }

  return {
    /** For a read: only a device names a saving then, that of its copy. */
    fieldsFor: (request: MadeFrom): PlanSaving => ({
      Saving_Code: String(savings.length),
      Saved_Since: newerThan(request, Infinity)?.by.name,
    }),

    /**
     * Call it before a plan is changed. A request that names no saving is taken as it comes. A page reads the plan again
     * after each change that it has sent itself, so what it doesn't know was saved elsewhere, if by the same user.
     */
    check(request: Request) {
      const newer = newerThan(request, sentAsOf(request))
      if (!newer) return
      const Saved_Since = newer.by.name
      const who = newer.by === user ? 'You have' : `${Saved_Since} has`
      refuse(`${who} saved another plan since this one was opened. Please look through it first.`, {
        Saved_Since,
      })
    },

    note(request: Request) {
      all.set(plan, [...savings, { by: user, sentAs: sentAsOf(request) }])
    },
  }
}
