import type { Figure } from '@/core/money'
import { isPlanner } from '@/planning/acting'
import { planStatus } from '@/planning/planStatus'
import type { Tone } from '@/ui/tone'

/** The `Overall_Status` of a territory's plan. */
export const STATUS = { new: 0, saved: 1, submitted: 2, completed: 3, sentBack: 4 }

const WORDS = ['New', 'Saved', 'Submitted', 'Completed', 'Rejected']

export const statusWord = (status: Figure) => planStatus(WORDS[Number(status)] ?? String(status))

export const ERROR: { text: string; tone: Tone } = { text: 'Error', tone: 'red' }

/** A plan that the service could not use stands as completed all the same. `error` is absent from every other. */
export const standingOf = (status: Figure, error: string | undefined) =>
  error === undefined ? statusWord(status) : ERROR

export const mayChangePlan = (role: string, status: Figure) =>
  isPlanner(role) && [STATUS.new, STATUS.saved, STATUS.sentBack].includes(Number(status))

export const PLANNED_BY = "A territory's forecast is planned by its TI or RSM."

/** For a plan that the user may not change. */
export function whyClosed(role: string, status: Figure) {
  if (!isPlanner(role)) return PLANNED_BY
  const standing = `This forecast is ${statusWord(status).text.toLowerCase()}.`
  return Number(status) === STATUS.submitted ? `${standing} It can be changed if it is sent back.` : standing
}

interface Standing {
  status: Figure
  reason?: string | null
}

/** What a submit must know of a plan that was read again. */
export const SUBMIT_RULES = {
  sentBackFor: ({ status, reason }: Standing) =>
    Number(status) === STATUS.sentBack ? (reason ?? '') : undefined,
  isSubmitted: ({ status }: Standing) => [STATUS.submitted, STATUS.completed].includes(Number(status)),
}

export const WAITS_ON_DEVICE = 'This waits on the device until you send it from "Sync & Download".'

export const skuCountText = (count: number) => `${count} ${count === 1 ? 'SKU' : 'SKUs'}`
