import { getDeviceData } from '@/core/native'
import { startPage } from './page'
import { usualCheck } from './passwordFields'
import { startSignIn } from './signIn'

startPage()
void startSignIn({
  syncScreen: '#/Sync/list',
  syncPreference: 'SyncStatus',
  checkPassword: usualCheck,
  async device() {
    const { meid, reg_id } = await getDeviceData()
    return { MEID: meid, TYPE: 'Android', AppDeviceId: reg_id }
  },
})
