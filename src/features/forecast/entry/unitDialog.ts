import { orGoBack } from '@/core/navigation'
import { askUnit, type UnitWording } from '@/ui/dialogs/askUnit'

const WORDING: UnitWording = {
  title: 'Enter Quantities In',
  listId: 'caseList',
  names: { KGLTR: 'KG/LTR', CASES: 'CASES' },
  missing: 'Select Case.',
}

/** Nothing can be entered without a unit: giving up leaves the screen. */
export const openCaseSelectionDialog = async () => orGoBack(await askUnit(undefined, WORDING))
