import { expect, test } from 'vitest'
import * as validators from './validators'
import type { FieldValue, GstinHolder, Rule } from './validators'

const no = 'refused'

const cases: [name: string, rule: Rule, passes: FieldValue[], fails: FieldValue[]][] = [
  ['required', validators.requiredField(no), ['0', '   ', ['a']], ['', 0, false, null, undefined, []]],
  [
    'e-mail',
    validators.validateEmail(no),
    ['', 'a.b+c@mail-1.example.in', '"a b"@x.in', 'a@[10.0.0.1]'],
    ['a@b', 'a..b@x.in', '.a@x.in', 'a b@x.in', 'a@x.i', 'a@x.in ', 'a@b@x.in'],
  ],
  [
    'phone',
    validators.validPhoneNumber(no),
    ['', null, '9876543210', ' 9876543210 ', '+919876543210'],
    ['98765 43210', '98765'],
  ],
  ['pin code', validators.validPinCode(no), ['', '411001'], ['41100', '41100a']],
  ['number', validators.isNumeric(no), ['', '-1.5', '1e3', '0x1f'], ['1,000', '1 0']],
  ['positive', validators.isPossitiveNumber(no), ['', '0', '2.5'], ['-1', 'ten']],
  ['letters', validators.isOnlyAlphabets(no), ['', 'Asha'], ['Asha Rao', 'a_b', 'a1']],
  ['letters, blanks', validators.isOnlyAlphabetswithspace(no), ['Asha Rao'], ['A. Rao']],
  ['letters, digits', validators.isOnlyAlphaNumeric(no), ['a1'], ['a 1', 'a^1']],
  ['letters, digits, blanks', validators.isOnlyAlphaNumericWithSpace(no), ['Plot 7'], ['Plot 7.']],
  ['firm name', validators.isOnlyAlphaNumericWithSpaceDot(no), ['Rao & Sons Ltd.'], ['Agro-Mart']],
  [
    'date',
    validators.isDate(no),
    ['', '31-01-2024', '29-02-2024', '5-4-2024'],
    ['29-02-2023', '01-13-2024', '2024-04-05', 'soon'],
  ],
  ['30 % of 7', validators.validCheckGreater(no, () => '7.9'), ['2.1', '', 'word'], ['2.2']],
  ['30 % of a word', validators.validCheckGreater(no, () => 'word'), ['999'], []],
  ['at least 1', validators.ValidateGreaterValue(no, '1'), ['1', 'word'], ['', '0.9']],
  ['PAN', validators.isPANNumber(no), ['ABCPD1234E', 'abcpd1234e'], ['ABCPD12345', 'AB_PD1234E']],
]

test.each(cases)('%s', (_, rule, passes, fails) => {
  expect(passes.filter((value) => rule(value, {}) !== undefined)).toEqual([])
  expect(fails.filter((value) => rule(value, {}) !== no)).toEqual([])
})

test.each(['', 'ABCPD1234', 'ABCPD1234EF'])('a PAN of the wrong length has its own words: "%s"', (pan) => {
  expect(validators.isPANNumber(no)(pan, {})).toBe('Please Enter Valid PAN number!')
})

const pan = 'ABCPD1234E'
const otherPan = 'Your GSTIN Number is not Matching with PAN Number !'

test.each<[string, GstinHolder, string | undefined]>([
  ['27ABCPD1234E1Z5', { pan, stateGstCode: '27' }, undefined],
  [' 27abcpd1234e1zx ', { pan, stateGstCode: '27' }, undefined],
  ['27ABCPD1234E1Z5', { pan }, undefined],
  [' NA ', { pan: '', stateGstCode: '' }, undefined],
  ['na', { pan }, no],
  ['', { pan }, no],
  ['27ABCPD1234E1Z', { pan }, no],
  ['27ABCPD1234E1Z55', { pan }, no],
  ['27ABCPD1234EAZ5', { pan }, no],
  ['24ABCPD9999E1Y5', { pan, stateGstCode: '27' }, 'Second last digit should be Z only.'],
  ['24ABCPD1234F1Z5', { pan, stateGstCode: '27' }, otherPan],
  ['27ABCPD1234E1Z5', { pan: '' }, otherPan],
  [
    '24ABCPD1234E1Z5',
    { pan, stateGstCode: '27' },
    'First two digit should be match with State GST Code.(27)',
  ],
  ['27ABCPD1234E1Z5', { pan, stateGstCode: '' }, 'First two digit should be match with State GST Code.()'],
])('GSTIN "%s" of %o', (gstin, holder, message) => {
  expect(validators.isGSTNumber(no, (form: GstinHolder) => form)(gstin, holder)).toBe(message)
})
