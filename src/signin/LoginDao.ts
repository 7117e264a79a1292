import { showAlert } from '@/core/feedback'
import { getDeviceData } from '@/core/native'
import type { PasswordChange } from '@/core/password'
import type { Shape } from '@/core/replyShape'
import { errorMessage, serviceClient, type ServiceReply } from '@/core/service'
import { isUserRecord, type UserRecord } from '@/core/userRecord'
import type { LoginService, SignInRequest } from './contract'

const { read, write } = serviceClient<LoginService>()

const USER: Shape<UserRecord> = {
  LOB: 'rows?',
  Zone: 'rows?',
  State: 'rows?',
  Region: 'rows?',
  Territory: 'rows?',
  MktTerritory: 'rows?',
  Depot: 'rows?',
  OtherRoleLoc: ['rows?', { Locations: 'rows?' }],
  SR: 'rows?',
}

/** These pages have no way out of a read that hangs. */
const PATIENCE = 60_000

const refusedWith = (code: number, text: string) => (reply: ServiceReply) =>
  reply.Code === code ? showAlert(text) : errorMessage(reply.Code, reply.Data)

/** What a sign-in tells of the phone. */
export async function ownDevice() {
  const { meid, reg_id } = await getDeviceData()
  return { MEID: meid, TYPE: 'Android', AppDeviceId: reg_id } as const
}

export async function getLoggedInUserInfo(request: SignInRequest) {
  const wrongLogin = () => showAlert('Wrong Username Or Password')
  const reply = await read('Login/GetLoggedInUserInfo', request, USER, {
    isOpenPath: true,
    timeLimit: PATIENCE,
    isSound: ({ Data }) => isUserRecord(Data),
    onRefusal: wrongLogin,
    onEmptyReply: wrongLogin,
  })
  return reply.Data
}

export async function changePassword(request: PasswordChange) {
  await write('Login/ChangePassword', request, {
    isOpenPath: true,
    onRefusal: () => showAlert('Old Password is Wrong!'),
  })
}

export async function getSecurityQuestion(Email: string) {
  const reply = await read('Login/GetSecurityQue', { Email }, 'any', {
    isOpenPath: true,
    timeLimit: PATIENCE,
    isSound: ({ Ques }) => typeof Ques === 'string',
    onRefusal: refusedWith(500, 'Wrong Email ID'),
  })
  return reply.Ques
}

export async function checkAnswer(Email: string, Ans: string) {
  await write(
    'Login/CheckPwd',
    { Email, Ans },
    { isOpenPath: true, onRefusal: refusedWith(501, 'Wrong Answer Please Try again') },
  )
}
