import { openDialog } from '../dialogs/dialogs'
import ReasonDialog from './ReasonDialog.vue'

export interface ReasonQuestion {
  title: string
  subtitle?: string
  /** The alert for an empty reason. */
  missing: string
  /** The caption of the button; "Reject" when absent. */
  action?: string
  /** Runs while the dialog is open. When it fails, the dialog stays with the reason as typed. */
  send?(reason: string): Promise<unknown>
}

/** Resolves with the reason once it has been sent, or with nothing when the user gave up. */
export const askReason = (question: ReasonQuestion) => openDialog(ReasonDialog, { question })
