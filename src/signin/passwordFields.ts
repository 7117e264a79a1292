import { newPasswordProblem, PASSWORD_RULE } from '@/core/password'
import { field, note } from './page'

/** Gives the first thing wrong with a new password, if anything is. */
export type PasswordCheck = (old: string, next: string, repeated: string) => string | undefined

export const usualCheck: PasswordCheck = (...passwords) =>
  newPasswordProblem(...passwords, 'Password does not Match')

export const typed = (input: HTMLInputElement) => input.value.trim()

/** The old password, and the new one twice. */
export function passwordFields(repeatedId: string, check: PasswordCheck) {
  const old = field('oldPassword', 'Enter Old Password', 'password', 'current-password')
  const next = field('newPassword', 'Enter New Password', 'password', 'new-password')
  const repeated = field(repeatedId, 'Renter New Password', 'password', 'new-password')
  return {
    inputs: check === usualCheck ? [old, next, note(PASSWORD_RULE), repeated] : [old, next, repeated],
    problem: () => check(typed(old), typed(next), typed(repeated)),
    change: () => ({ Old_Pwd: typed(old), New_Pwd: typed(next) }),
  }
}
