// What happens at every route match. The checks run side by side, and none holds up the screen.
import { watch } from 'vue'
import { GetNotificationAlert } from '@/features/collection/CollectionPlanDao'
import { Config } from '@/core/Config'
import { stopWarningAtLeaving } from '@/core/entries'
import { showBox, whileBusy } from '@/core/feedback'
import { getSharedPref } from '@/core/native'
import { currentMatch } from '@/core/navigation'
import { endSession } from '@/core/session'
import { applyModuleSwitches, userData, userScope } from '@/core/user'
import { CheckValidUser } from '@/features/customers/CustomerDao'
import { readNotice } from '@/features/liquidity/LiquidityTrackingDao'
import { LiquidityTrackingSummary } from '@/features/liquidity/routes'
import { loadWaitingBuild } from '@/device/installation'
import { callEnforcer } from './notices'

const SALES_ROLES = [
  'TI',
  'RSM',
  'ZM',
  'TI_IBEX',
  'RSM_IBEX',
  'ZM_IBEX',
  'DS_IBEX',
  'DS',
  'VP',
  'Sales_Display',
]

export function startRouteChecks() {
  const check = () => {
    void checkValidUser()
    void showNotices()
    void readTrackingNotice()
    void offerUpdate()
  }
  watch(currentMatch, check, { immediate: true })
}

async function checkValidUser() {
  const { Employee_Code, Role } = userData.value
  const reply = await CheckValidUser({ Employee_Code, Employee_Role: Role })
  if (reply.Configuration?.[3]?.Value === 'N') {
    return endSession('Inactive User', 'User is inactive. Please contact support team.')
  }
  applyModuleSwitches(reply.Data)
}

async function showNotices() {
  const { Employee_Code, Role } = userData.value
  if (!SALES_ROLES.includes(Role) || !Config.isOnline()) return
  const notices = await GetNotificationAlert({ empCode: Employee_Code, empRole: Role })
  for (const module of ['Forecast', 'Collection', 'LiqTracking'] as const) {
    const notice = notices?.[module]
    if (notice && Number(notice.Status) === 1) callEnforcer(module, notice)
  }
}

async function readTrackingNotice() {
  const { Employee_Code, Role } = userData.value
  if (currentMatch.value?.name !== LiquidityTrackingSummary.name) return
  if (!SALES_ROLES.includes(Role) || !Config.isOnline()) return
  await readNotice({ LOB: userScope().LOB, Employee_Code, Employee_Role: Role })
}

let isPutOff = false
let openOffer: AbortController | undefined

async function offerUpdate() {
  openOffer?.abort()
  const { signal } = (openOffer = new AbortController())
  if (isPutOff || !Config.isApp || (await getSharedPref('isAppUpdated')) !== 'false') return

  const mayPutOff = (await getSharedPref('remindVisible')) !== 'false'
  const pressed = await showBox(
    {
      title: 'Update Available',
      icon: 'information',
      text: 'A new version of Tova is ready. Updating restarts it: a cart or form in hand is lost. Requests saved on this device are kept.',
      buttons: mayPutOff ? ['Update', 'Remind Me Later'] : ['Update'],
      insistent: true,
    },
    signal,
  )
  if (pressed === 'Remind Me Later') isPutOff = true
  if (pressed !== 'Update') return
  stopWarningAtLeaving()
  await whileBusy(loadWaitingBuild)
}
