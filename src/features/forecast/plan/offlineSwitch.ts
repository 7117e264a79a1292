import { Config } from '@/core/Config'
import { goOn } from '@/core/failures'
import { askConfirmation, showAlert } from '@/core/feedback'
import { navTo } from '@/core/navigation'
import { SyncList } from '@/features/sync/routes'
import type { OfflineDataRequest, PlanKey } from '../contract'
import * as ForecastDaoNew from '../ForecastDaoNew'

type Reload = () => Promise<unknown>

const UNSENT = 'This plan has changes that have not been sent. Send or delete them before you go online.'

/** After a change, says where it is while the plan is worked on from its copy. */
export function tellChange(key: PlanKey, text: string) {
  const waits = '\n\nThis waits on the device until you send it from "Sync & Download".'
  void showAlert(ForecastDaoNew.copyOf(key) ? text + waits : text)
}

export async function goOnline(key: PlanKey, reload: Reload) {
  if (!Config.isOnline()) return showAlert('You required internet connection to go online.')
  if (ForecastDaoNew.copyOf(key)?.isChanged) {
    void showAlert(UNSENT)
    return navTo(SyncList)
  }
  if (!(await askConfirmation('Are you Sure?'))) return
  await ForecastDaoNew.DeleteInboundRecord(key)
  void showAlert('Data Deleted Successfully!!')
  await reload()
}

export async function downloadOfflineData(request: OfflineDataRequest, reload: Reload) {
  await ForecastDaoNew.getOfflineData(request)
  await ForecastDaoNew.checkOfflineData(request)
  void showAlert('Data Downloaded Successfully!')
  await reload().catch(goOn)
}
