import { mdiAlertCircle, mdiChevronLeft, mdiChevronRight, mdiCloseCircle } from '@quasar/extras/mdi-v7'
import type { QuasarIconSet } from 'quasar'

/** Only what the library draws here by itself: its own sets are as heavy as a screen, and come before the first one. */
export const iconSet = {
  field: { clear: mdiCloseCircle, error: mdiAlertCircle },
  datetime: { arrowLeft: mdiChevronLeft, arrowRight: mdiChevronRight },
} as QuasarIconSet
