import { Config } from '@/core/Config'
import { goOn } from '@/core/failures'
import { askBeforeLoss, askConfirmation, showAlert, showDone } from '@/core/feedback'
import { navTo } from '@/core/navigation'
import { SyncList } from '@/features/sync/routes'
import type { DeviceCopy } from '@/planning/whichPlan'
import type { PlanKey } from '../contract'
import { WAITS_ON_DEVICE, skuCountText } from '../status'
import * as ForecastDaoNew from '../ForecastDaoNew'

type Step = () => Promise<unknown>

const UNSENT = 'This plan has changes that have not been sent. Send or delete them before you go online.'

/** After a change, says also how many SKUs it took out of the plan, and where it is while a copy is worked on. */
export function tellChange(key: PlanKey, text: string, skusGone: number | void = 0) {
  const paragraphs = [
    text,
    skusGone && `${skuCountText(skusGone)} left the plan as well.`,
    ForecastDaoNew.copyOf(key) && WAITS_ON_DEVICE,
  ]
  void showDone(paragraphs.filter(Boolean).join('\n\n'))
}

/** The service makes the file of a plan, and knows nothing of what waits here. */
export async function acceptsFileWithout(copy: DeviceCopy | undefined) {
  if (!copy || copy.stage === 'downloaded') return true
  return askConfirmation(
    'Your changes to this plan are still on this device. The file comes from the service, and shows the plan without them.',
  )
}

export async function goOnline(hasUnsent: () => boolean | Promise<boolean>, deleteCopy: Step, reload: Step) {
  if (!Config.isOnline()) return showAlert('You required internet connection to go online.')
  if (await hasUnsent()) {
    void showAlert(UNSENT)
    return navTo(SyncList)
  }
  if (!(await askBeforeLoss('Are you Sure?'))) return
  await deleteCopy()
  void showDone('Data Deleted Successfully!!')
  await reload()
}

export async function downloadOfflineData(download: Step, reload: Step) {
  await download()
  void showDone('Data Downloaded Successfully!')
  await reload().catch(goOn)
}
