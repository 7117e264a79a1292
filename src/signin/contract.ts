import type { PasswordChange } from '@/core/password'
import type { ServiceReply } from '@/core/service'
import type { UserRecord } from '@/core/userRecord'

export interface SignInRequest {
  Email: string
  Pwd: string
  MEID?: string
  TYPE?: 'Android'
  AppDeviceId?: string
}

/** The paths that are open to somebody who isn't signed in. */
export interface LoginService {
  'Login/GetLoggedInUserInfo': { request: SignInRequest; reply: ServiceReply<UserRecord> }
  'Login/ChangePassword': { request: PasswordChange; reply: ServiceReply<string> }
  'Login/GetSecurityQue': { request: { Email: string }; reply: ServiceReply & { Ques: string } }
  'Login/CheckPwd': { request: { Email: string; Ans: string }; reply: ServiceReply }
  'Login/LogOff': { request: object; reply: ServiceReply }
  'Offline/PingTest': { request: { var: string }; reply: ServiceReply }
}
