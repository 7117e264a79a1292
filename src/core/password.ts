export interface PasswordChange {
  Email: string
  Old_Pwd: string
  New_Pwd: string
  confirm_Pwd?: string
  Que: string
  Ans: string
}

/** Of the password with which Support creates a user. */
export const SHORTEST_FIRST_PASSWORD = 8

export const PASSWORD_RULE =
  'At least 6 characters, with letters, a digit, and one of ! # $ % & ( ) * + . = @ ^ _ ~ after the first.'

/** A special character counts from the second place on, a letter from the third. */
export const meetsPasswordRule = (password: string) =>
  password.length >= 6 &&
  /\d/.test(password) &&
  /[!#$%&()*+.=@^_~]/.test(password.slice(1)) &&
  /[a-z]/i.test(password.slice(2))

/** The first thing wrong with a new password, if anything is. Each form has its own words for a mismatch. */
export function newPasswordProblem(
  old: string,
  next: string,
  repeated: string,
  mismatch: string,
  meetsRule = meetsPasswordRule,
) {
  if (!next) return 'New password can not be blank'
  if (!meetsRule(next)) return 'Password must contain min 6 letters, one Special character and one number'
  if (next !== repeated) return mismatch
  if (next === old) return 'Old Password and New Password can not be same!'
}
