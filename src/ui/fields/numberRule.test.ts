import { expect, test } from 'vitest'
import { checkNumber, type NumberRule } from './numberRule'

const notANumber = { message: 'digits' }
const rules = {
  whole: {
    decimals: 0,
    least: { value: 1, message: 'low' },
    most: { value: 40, message: 'high' },
    notANumber,
  },
  money: { decimals: 2, least: { value: 1, message: 'low' }, notANumber },
  free: {
    least: { value: 0, message: 'low', fallback: '0' },
    notANumber: { ...notANumber, fallback: '0' },
  },
  phone: {
    least: { value: 0, message: 'low' },
    notANumber,
    tellsBoth: true,
    leadingZero: { message: 'zero' },
  },
  silent: { notANumber: { fallback: '0' } },
  exact: { decimals: 2, cuts: true, notANumber: { ...notANumber, restores: true } },
} satisfies Record<string, NumberRule>

test.each<[keyof typeof rules, string, string, string[]]>([
  ['whole', '', '', []],
  ['whole', ' 007 ', '7', []],
  ['whole', '40.9', '40', []],
  ['whole', '.5', '', []],
  ['whole', '0.5', '', ['low']],
  ['whole', '41', '', ['high']],
  ['whole', '12abc', '12', ['digits']],
  ['whole', '99abc', '', ['digits', 'high']],
  ['whole', '1e3', '1', ['digits']],
  ['whole', 'Infinity', '', ['digits']],
  ['money', '1.234', '1.23', []],
  ['money', '1.2', '1.2', []],
  ['money', '.5', '.5', []],
  ['free', '1.555', '1.555', []],
  ['free', '-3', '0', ['low']],
  ['free', '-0.5', '0', ['low']],
  ['free', 'abc', '0', ['digits']],
  ['free', '-5ab', '0', ['low']],
  ['phone', '-98', '', ['low']],
  ['phone', '-98ab', '', ['low', 'digits']],
  ['phone', '98ab', '98', ['digits']],
  ['phone', '0987654321', '', ['zero']],
  ['silent', '12ab', '12', []],
  ['silent', 'ab', '0', []],
  ['exact', '12.349', '12.34', []],
  ['exact', '-5', '-5', []],
  ['exact', '12a', '40', ['digits']],
  ['exact', '-1x.5', '40', ['digits']],
  ['exact', 'abc', '', ['digits']],
  ['exact', '-', '', ['digits']],
])('%s: "%s" becomes "%s"', (rule, typed, text, messages) => {
  expect(checkNumber(typed, rules[rule], '40')).toEqual({ text, messages })
})
