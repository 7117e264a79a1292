import { ownDevice } from './LoginDao'
import { startPage } from './page'
import { usualCheck } from './passwordFields'
import { startSignIn } from './signIn'

startPage()
void startSignIn({
  syncScreen: '#/Sync/list',
  syncPreference: 'SyncStatus',
  checkPassword: usualCheck,
  addressOf: ({ Employee_Email }) => Employee_Email,
  device: ownDevice,
})
