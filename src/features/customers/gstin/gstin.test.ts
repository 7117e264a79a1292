import { expect, test } from 'vitest'
import { gstinListOf, gstinProblem, isGstinVerified } from './gstin'

const INVALID = 'Please enter valid GSTIN number!'
const OTHER_STATE = 'First two digit should be match with state code.'

// Each case also breaks the rules after its own, which shows their order.
test.each([
  ['', '27', false, INVALID],
  ['29ABCDE1234F1Y', '27', false, INVALID],
  ['29ABCDE1234F1Y55', '27', false, INVALID],
  ['29ABCDE1234FAY5', '27', false, INVALID],
  [' 27ABCDE1234F1Z5', '27', false, INVALID],
  ['29ABCDE1234F1Y5', '27', false, 'Second last digit should be Z only.'],
  ['29ABCDE1234F1Z5', '27', false, OTHER_STATE],
  ['27ABCDE1234F1Z5', undefined, false, OTHER_STATE],
  ['09ABCDE1234F1Z5', 9, true, undefined],
  ['27ABCDE1234F1Z5', '27', false, 'Please upload GSTIN document!'],
  ['27abcde1234f1z5', '27', true, undefined],
])('"%s" in state %s, document %s: %s', (gstNo, state, hasDocument, problem) => {
  expect(gstinProblem(gstNo, state, hasDocument)).toBe(problem)
})

test.each([
  ['', 1, 'noGST', false],
  ['27X', 0, 'unVerified', false],
  ['27X', '0', 'unVerified', false],
  ['27X', '', 'unVerified', false],
  ['27X', false, 'unVerified', false],
  ['27X', 1, 'Verified', true],
  ['27X', null, 'Verified', false],
  ['27X', undefined, 'Verified', false],
])('GSTIN "%s" with IsVerified %j stands in %s, marked: %s', (gstNo, IsVerified, list, isMarked) => {
  expect([gstinListOf({ gstNo, IsVerified }), isGstinVerified({ gstNo, IsVerified })]).toEqual([
    list,
    isMarked,
  ])
})
