import { newPasswordProblem } from '@/core/password'
import { startPage } from './page'
import { startSignIn } from './signIn'

const anyPassword = () => true

startPage()
void startSignIn({
  syncScreen: '#/Test/LocalTest',
  syncPreference: 'daily_sync_status',
  checkPassword: (...passwords) => newPasswordProblem(...passwords, 'Enter same password', anyPassword),
  addressOf: (_, typed) => typed,
})
