import { describe, expect, test } from 'vitest'
import { checkNumber } from '@/ui/fields/numberRule'
import { problemIn } from '@/ui/forms/description'
import type { PadEntry } from '../contract'
import * as Farmers from './farmers'
import { ACRES, dateFault, entryChecks, MOBILE } from './rules'

const BEFORE = "Date Can Not Be Less Than PAD's Date."
const FUTURE = "Date can not be Greater Than Today's Date."
const AFTER = "Date Can Not Be Greater Than PAD's Date."

test.each([
  ['31-05-2024', '15-08-2024', BEFORE],
  ['01-06-2024', '15-08-2024', undefined],
  ['15-08-2024', '15-08-2024', undefined],
  ['16-08-2024', '15-08-2024', FUTURE],
  ['01-02-2025', '15-08-2024', FUTURE],
  ['31-01-2025', '10-03-2025', undefined],
  ['01-02-2025', '10-03-2025', AFTER],
  ['20-05-2024', '10-05-2024', BEFORE],
])('in a period from June to January, %s on %s: %s', (date, today, fault) => {
  expect(dateFault(date, { Start_Period: '01-06-2024', End_Period: '31-01-2025' }, today)).toBe(fault)
})

const NUMBERS_ONLY = 'Please Enter Numbers Only.'

test.each([
  ['0', '', ['First digit can not be Zero.']],
  ['98a', '98', [NUMBERS_ONLY]],
  ['a98', '', [NUMBERS_ONLY]],
  ['98.5', '98', []],
  ['9876543210', '9876543210', []],
  ['076543210', '076543210', []],
])('the mobile %s becomes "%s"', (typed, text, messages) => {
  expect(checkNumber(typed, MOBILE)).toMatchObject({ text, messages })
})

test.each([
  ['2.456', '2.45', []],
  ['2.', '2.', []],
  ['-1', '', ['Enter Positive Value.']],
  ['2.5a', '2', [NUMBERS_ONLY]],
  ['a', '', [NUMBERS_ONLY]],
])('the acres %s become "%s"', (typed, text, messages) => {
  expect(checkNumber(typed, ACRES)).toMatchObject({ text, messages })
})

const row = (Farmer_Name: string, Farmer_Mobile: string, Acres_Covered: string) => ({
  Farmer_Name,
  Farmer_Mobile,
  Acres_Covered,
})
const SOUND = row('Asha More', '9876543210', '2.5')

describe('farmer rows', () => {
  const MOBILE = 'Enter Valid Mobile No for Farmer : 2'
  const NAME = 'Enter Valid Name for Farmer : 2'
  const PARTIAL = 'Fill all data for Farmer : 2'
  const POSITIVE = 'Enter Positive Value for Farmer : 2'

  test.each([
    [SOUND, undefined, undefined, undefined],
    [row('', '', ''), undefined, 'Fill Data for Farmer : 2', undefined],
    [row('Ravi', '9876543211', ''), PARTIAL, PARTIAL, undefined],
    [row('Ravi 2', '987654321', '1'), MOBILE, MOBILE, NAME],
    [row('Ravi', '987654321', '1'), MOBILE, MOBILE, MOBILE],
    [row('Ravi', 'abcdefghij', '1'), MOBILE, MOBILE, undefined],
    [row('Ravi', '0876543211', '1'), MOBILE, MOBILE, undefined],
    [row('Ravi 2', '9876543211', '-1'), NAME, NAME, NAME],
    [row('Ravi', '9876543211', '-1'), POSITIVE, POSITIVE, undefined],
  ])('%o, on saving, adding rows and the duplicate check', (second, ...messages) => {
    const checks = [Farmers.faultBeforeSaving, Farmers.faultBeforeAdding, Farmers.faultBeforeDuplicateCheck]
    expect(checks.map((faultIn) => faultIn([SOUND, second])?.message)).toEqual(messages)
  })

  test('a digit in the name counts at opening, and not while typing', () => {
    const rows = [
      SOUND,
      row('R2', '9876543211', '0.1'),
      row('Short', '98', '7'),
      row('No acres', '9876543212', ''),
    ]
    expect(Farmers.countOf(rows, Farmers.R1)).toEqual({ count: 2, acres: 2.6 })
    expect(Farmers.countOf(rows, Farmers.R2)).toEqual({ count: 1, acres: 2.5 })
    expect(Farmers.totalsOf(Farmers.emptyRows())).toEqual({ Farmer_Count: '', Total_Acres: '' })
  })

  test.each([
    [2.456, '2.46'],
    ['1,250', '1250.00'],
    ['1,5', ''],
    ['many', ''],
    [null, ''],
  ])('uploaded acres %s read "%s"', (Acres_Covered, shown) => {
    const uploaded = Farmers.uploadedRow({ ...SOUND, Farmer_Mobile: '9876543210 ', Acres_Covered })
    expect(uploaded).toEqual({ ...SOUND, Acres_Covered: shown, Duplicate: '' })
  })
})

test.each<[Partial<PadEntry>, string | undefined, string | undefined]>([
  [{}, undefined, undefined],
  [{ Date_Of_PAD: '' }, 'Select Date.', 'Select Date.'],
  [{ CROP_ID: '' }, undefined, 'Select Crop.'],
  [{ Product_Code: '' }, undefined, 'Select Product.'],
  [{ Farmer_Count: '0' }, undefined, 'Enter Farmer Count.'],
  [{ Total_Acres: '' }, undefined, 'Enter Total Acres.'],
  [
    { Farmer_Information: [row('Ravi', '', '')] },
    'Fill all data for Farmer : 1',
    'Fill all data for Farmer : 1',
  ],
])('saving and submitting with %o', (change, ...faults) => {
  const entry: PadEntry = {
    Date_Of_PAD: '01-06-2024',
    CROP_ID: 'Gram',
    Product_Code: 'Elvodar',
    Entry_Mode: 'QUICK',
    Farmer_Count: '3',
    Total_Acres: '4',
    Farmer_Information: [],
    Image: [],
    ...change,
  }
  const faultAt = (Type: 'Save' | 'Submit') => problemIn(entryChecks(Type), entry)
  expect([faultAt('Save'), faultAt('Submit')]).toEqual(faults)
})
