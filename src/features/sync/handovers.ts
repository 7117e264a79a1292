import { errand } from '@/core/handover'
import { navTo } from '@/core/navigation'
import { SyncList } from './routes'

/** Set before going to "Sync & Download" to have it open on the unsent requests. */
export const syncTab = errand<'requests'>()

export function showUnsentRequests() {
  syncTab.set('requests')
  return navTo(SyncList)
}
