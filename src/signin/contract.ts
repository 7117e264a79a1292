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
  'Login/GetLoggedInUserInfo': { kind: 'read'; request: SignInRequest; reply: ServiceReply<UserRecord> }
  'Login/ChangePassword': { kind: 'write'; request: PasswordChange; reply: ServiceReply<string> }
  'Login/GetSecurityQue': { kind: 'read'; request: { Email: string }; reply: ServiceReply & { Ques: string } }
  'Login/CheckPwd': { kind: 'write'; request: { Email: string; Ans: string }; reply: ServiceReply }
  'Login/LogOff': { kind: 'read'; request: object; reply: ServiceReply }
  'Offline/PingTest': { kind: 'read'; request: { var: string }; reply: ServiceReply }
}
