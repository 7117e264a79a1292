import { handover } from '@/core/handover'

/** Set before going to "Sync & Download" to have it open on the unsent requests. */
export const syncTab = handover<'requests'>()
