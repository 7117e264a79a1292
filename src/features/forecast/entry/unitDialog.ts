import { Handled } from '@/core/failures'
import { goBack, noteVisit } from '@/core/navigation'
import { askUnit, type UnitWording } from '@/ui/dialogs/askUnit'

const WORDING: UnitWording = {
  title: 'Enter Quantities In',
  listId: 'caseList',
  names: { KGLTR: 'KG/LTR', CASES: 'CASES' },
  missing: 'Select Case.',
}

/** Nothing can be entered without a unit: giving up leaves the screen and stops the handler. */
export async function openCaseSelectionDialog() {
  const isStillHere = noteVisit()
  const unit = await askUnit(undefined, WORDING)
  if (unit) return unit
  if (isStillHere()) goBack()
  throw new Handled('No unit was chosen')
}
