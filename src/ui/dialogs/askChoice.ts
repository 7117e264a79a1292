import type { Choice } from '../fields/choice'
import ChoiceDialog from './ChoiceDialog.vue'
import { openDialog } from './dialogs'

export interface ChoiceQuestion {
  title: string
  choices: readonly Choice[]
  /** The key that is marked at first. */
  chosen?: string
  /** The alert for OK without a choice. */
  missing: string
  listId?: string
}

/** One choice, confirmed with OK. Resolves with its key, or with nothing when the user gave up. */
export async function askChoice({ chosen, ...question }: ChoiceQuestion) {
  const keys = await openDialog(ChoiceDialog, {
    ...question,
    chosen: chosen ? [chosen] : [],
    isMultiple: false,
  })
  return keys?.[0]
}
