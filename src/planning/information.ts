import { openDialog } from '@/ui/dialogs/dialogs'
import type { Tone } from '@/ui/tone'
import InformationDialog from './InformationDialog.vue'

export interface LocationStatus {
  name: string
  status: { text: string; tone: Tone }
  comment?: string | null
}

/** Where a location and those under it stand, with the reasons of their rejections. */
export const showInformation = (parent: LocationStatus | undefined, children: LocationStatus[]) =>
  openDialog(InformationDialog, { parent, children })
