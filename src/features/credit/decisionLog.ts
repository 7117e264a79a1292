// Every single decision sends the justification back with one block added. The service stores the text as it
// comes, so the blocks' blanks and labels must stay as they are.
import { userData } from '@/core/user'

const RULE = '-'.repeat(19)
const name = () => userData.value.Employee_Name

/** Also for a hold. */
export const limitApprovalBlock = (reason: string) => `\n ${RULE} \nApprover :${name()}\nReason :${reason}\n`

export const limitRejectionBlock = (reason: string) => `\n${RULE}\nRejected By: ${name()}\nReason: ${reason}`

export const unblockApprovalBlock = (reason: string) => `\n${RULE} \nApprover :${name()}\nReason :${reason}\n`

export const unblockRejectionBlock = (reason: string) =>
  `\n ${RULE} \nRejector :${name()}\nReason :${reason}\n`

export const dateChangeLine = (from: string, to: string) =>
  `(Unblock Till Date Changed From ${from} To ${to})`
