import { expect, test } from 'vitest'
import { meetsPasswordRule, newPasswordProblem } from './password'

test.each([
  ['a1!bcd', true],
  ['a1!bc', false],
  ['!a1bcdefgh', false],
  ['ab1234!', false],
  ['abc-12,d', false],
  ['abc!def', false],
])('the rule says of %s: %s', (password, isMet) => {
  expect(meetsPasswordRule(password)).toBe(isMet)
})

test.each([
  ['', '', 'x', 'New password can not be blank'],
  ['abc', 'abc', 'x', 'Password must contain min 6 letters, one Special character and one number'],
  ['a1!bcd', 'a1!bcd', 'x', 'mismatch'],
  ['a1!bcd', 'a1!bcd', 'a1!bcd', 'Old Password and New Password can not be same!'],
  ['old', 'a1!bcd', 'a1!bcd', undefined],
])('from "%s" to "%s", repeated "%s"', (old, next, repeated, problem) => {
  expect(newPasswordProblem(old, next, repeated, 'mismatch')).toBe(problem)
})
