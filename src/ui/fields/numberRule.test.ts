import { expect, test } from 'vitest'
import {
  checkNumber,
  cutTo,
  decimals,
  noLeadingZero,
  notBelow,
  numberOrNothing,
  numbersOnly,
  rule,
  together,
  wholeNumber,
} from './numberRule'

const low = notBelow(0, 'low')
const digits = numbersOnly('digits')
const rules = {
  whole: rule(notBelow(1, 'low'), digits, wholeNumber),
  money: rule(notBelow(1, 'low'), digits, decimals(2)),
  free: rule(notBelow(0, 'low', '0'), numbersOnly('digits', '0')),
  phone: together(low, digits, noLeadingZero('zero')),
  silent: numbersOnly('', '0'),
  exact: rule(numberOrNothing('digits'), cutTo(2)),
}

test.each<[keyof typeof rules, string, string, string[]]>([
  ['whole', '', '', []],
  ['whole', ' 007 ', '7', []],
  ['whole', '40.9', '40', []],
  ['whole', '.5', '', []],
  ['whole', '0.5', '', ['low']],
  ['whole', '12abc', '12', ['digits']],
  ['whole', '1e3', '1', ['digits']],
  ['whole', 'Infinity', '', ['digits']],
  ['whole', ' 5,00,000 ', '500000', []],
  ['whole', '1,250kg', '1250', ['digits']],
  ['whole', '1,5', '1', ['digits']],
  ['whole', '12345678901234567', '123456789012345', []],
  ['whole', '1,00,00,00,00,00,000', '10000000000000', []],
  ['money', '1.234', '1.23', []],
  ['money', '1.2', '1.2', []],
  ['money', '.5', '.5', []],
  ['money', '12,345.678', '12345.68', []],
  ['free', '1.555', '1.555', []],
  ['free', '-3', '0', ['low']],
  ['free', '-0.5', '0', ['low']],
  ['free', '-1,250', '0', ['low']],
  ['free', 'abc', '0', ['digits']],
  ['free', '-5ab', '0', ['low']],
  ['phone', '-98', '', ['low']],
  ['phone', '-98ab', '', ['low', 'digits']],
  ['phone', '98ab', '98', ['digits']],
  ['phone', '0987654321', '', ['zero']],
  ['phone', '098ab', '', ['digits', 'zero']],
  ['silent', '12ab', '12', []],
  ['silent', 'ab', '0', []],
  ['exact', '12.349', '12.34', []],
  ['exact', '-5', '-5', []],
  ['exact', '12a', '', ['digits']],
  ['exact', '1,5', '', ['digits']],
])('%s: "%s" becomes "%s"', (name, typed, text, messages) => {
  expect(checkNumber(typed, rules[name])).toMatchObject({ text, messages })
})

test.each([
  ['12abc', false],
  ['-3', true],
  ['abc', true],
  ['7', false],
])('whether "%s" is refused altogether: %s', (typed, isRefused) => {
  expect(!!checkNumber(typed, rules.free).isRefused).toBe(isRefused)
})
