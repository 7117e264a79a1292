// Who may change a territory's forecast. The plan and the entry screen each have a table of their own.
import type { Standing } from './contract'

export const FLAG = { open: 0, submitted: 1, approved: 2, rejected: 3 }

/** What is absent doesn't matter. */
interface Right {
  statuses?: number[]
  levels?: number[]
}

/** For each role, by `Reopen_Flag`. */
type Rights = Record<string, (Right | undefined)[] | undefined>

const allowedBy = (rights: Rights) => (role: string, standing: Standing) => {
  const right = rights[role]?.[Number(standing.Reopen_Flag)]
  if (!right) return false
  const isInStatus = right.statuses?.includes(Number(standing.Overall_Status_Flag)) ?? true
  return isInStatus && (right.levels?.includes(Number(standing.Approver_Level)) ?? true)
}

const REOPENED = { statuses: [0, 1, 2, 3, 4] }
const IN_REGION = { levels: [0, 1] }

export const allowSubmit = allowedBy({
  TI: [{ statuses: [0, 3], levels: [0] }, REOPENED, { statuses: [0], levels: [0] }, { statuses: [3] }],
  RSM: [
    { ...IN_REGION, statuses: [0, 1, 3] },
    REOPENED,
    { ...IN_REGION, statuses: [0, 1] },
    { ...IN_REGION, statuses: [0, 1, 3] },
  ],
})

export const allowEntrySubmit = allowedBy({
  TI: [{ levels: [0] }, { levels: [1, 2, 3, 4] }, {}],
  RSM: [IN_REGION, IN_REGION, IN_REGION, { levels: [1] }],
})
