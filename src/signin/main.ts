import { startPage } from './page'
import { startSignIn } from './signIn'

startPage()
void startSignIn()
