import { Handled } from '@/core/failures'
import { goBack, noteVisit } from '@/core/navigation'
import { askChoice } from '@/ui/dialogs/askChoice'
import type { Unit } from '../contract'

/** Nothing can be entered without a unit: giving up leaves the screen and stops the handler. */
export async function openCaseSelectionDialog() {
  const isStillHere = noteVisit()
  const unit = await askChoice({
    title: 'Enter Quantities In',
    listId: 'caseList',
    choices: [
      { key: 'KGLTR', text: 'KG/LTR' },
      { key: 'CASES', text: 'CASES' },
    ],
    missing: 'Select Case.',
  })
  if (unit) return unit as Unit
  if (isStillHere()) goBack()
  throw new Handled('No unit was chosen')
}
