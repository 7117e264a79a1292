import { openDialog, type Sending } from '../dialogs/dialogs'
import type { Choice } from '../fields/choice'
import ReasonDialog from './ReasonDialog.vue'

export interface ReasonQuestion {
  title: string
  subtitle?: string | null
  /** The alert for an empty reason; null where the reason may be empty. */
  missing: string | null
  /** A choice that must be made beside the reason, and the error message for none. */
  category?: { choices: readonly Choice[]; missing: string }
  /** The button; a red "Reject" when absent. */
  action?: { label: string; kind: 'main' | 'danger' }
  /** The caption of a second button, which answers without a reason and sends nothing. */
  alternative?: string
}

export interface ReasonAnswer {
  reason: string
  /** The chosen key; empty where none was asked for. */
  category: string
  /** The second button was pressed. */
  isAlternative?: true
}

export interface ReasonSending extends Pick<Sending<ReasonAnswer>, 'reread'> {
  send(reason: string, category: string): Promise<unknown>
}

/** Resolves with the answer once it has been sent, or with nothing when the user gave up. */
export const askReason = (question: ReasonQuestion, sending?: ReasonSending) =>
  openDialog(
    ReasonDialog,
    { question },
    sending && {
      ...sending,
      send: async ({ isAlternative, reason, category }) => isAlternative || sending.send(reason, category),
    },
  )
