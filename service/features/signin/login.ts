/*
 * Answers the sign-in calls that need no signed-in user: it checks passwords, opens and closes
 * sessions, changes passwords and handles the security question. A missing e-mail address, old
 * password or answer becomes empty text and takes the same path as a wrong one. A refusal leaves
 * the handler at once, so the lines after it can count on a found employee.
 */
import type { LoginService } from '@/signin/contract'
import { employeeByEmail, userRecordOf } from '../../company'
import { Refusal, forbid, ok, refuse, type Received, type World } from '../../server/handler'

export interface OpenContext extends World {
  /** The session's cookie as it came, or the empty text. */
  token: string
  setToken(token: string): void
}

type OpenHandlers = {
  [Path in keyof LoginService]: (
    request: Partial<Received<LoginService[Path]['request']>>,
    context: OpenContext,
  ) => LoginService[Path]['reply']
}

/**
 * Gives undefined both for an unknown address and for a wrong password, so callers refuse the two
 * with the same words.
 */
function holderOfPassword({ company, accounts }: World, email: string, password: string) {
  const employee = employeeByEmail(company, email)
  return employee && accounts.isPassword(employee, password) ? employee : undefined
}

export const login: OpenHandlers = {
  'Login/GetLoggedInUserInfo'({ Email = '', Pwd = '', MEID }, context) {
    const { company, accounts } = context
    const employee = holderOfPassword(context, Email, Pwd) ?? forbid('Wrong e-mail address or password.')
    // Reached only once the password was accepted, so a failed attempt leaves the present session
    // open. A successful one replaces it instead of adding a second.
    accounts.closeSession(context.token)
    context.setToken(accounts.openSession(employee))
    return ok({
      ...userRecordOf(company, employee),
      DEVICE_UID: MEID || `WEB-${crypto.randomUUID()}`,
      First_Login: accounts.mustChangePassword(employee) ? '1' : '0',
    })
  },

  'Login/ChangePassword'({ Email = '', Old_Pwd = '', New_Pwd, Que = '', Ans = '' }, context) {
    const employee = holderOfPassword(context, Email, Old_Pwd) ?? refuse('The old password is wrong.')
    // The arguments are evaluated first, so an empty new password is refused before anything is
    // changed.
    context.accounts.changePassword(employee, New_Pwd || refuse('The new password is empty.'), Que, Ans)
    // Whoever knew the old one may still be signed in somewhere.
    context.accounts.closeOtherSessions(employee, context.token)
    return ok('Password changed.')
  },

  'Login/GetSecurityQue'({ Email = '' }, { company, accounts }) {
    const employee = employeeByEmail(company, Email)
    if (!employee) throw new Refusal(500, 'Unknown e-mail address.')
    const Ques =
      accounts.questionOf(employee) ?? refuse('No security question is set. Please contact support team.')
    return { ...ok(null), Ques }
  },

  'Login/CheckPwd'({ Email = '', Ans = '' }, { company, accounts }) {
    const employee = employeeByEmail(company, Email)
    if (!employee || !accounts.recover(employee, Ans)) throw new Refusal(501, 'Wrong answer.')
    return ok(null)
  },

  'Login/LogOff'(_request, { accounts, token }) {
    accounts.closeSession(token)
    return ok(null)
  },

  'Offline/PingTest': () => ok(null),
}
