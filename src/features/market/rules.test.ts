import { expect, test } from 'vitest'
import { signInAs } from '@/core/testing'
import type { Price } from './brands/contract'
import { blankPriceRow, discountObjection, priceRefusal } from './brands/prices'
import { rowsAfter } from './retailers/brandRows'
import { formOfRetailer, updatedRetailerOf } from './retailers/entries'

const sound = { ...blankPriceRow(1), PackingIn: 'Kg', Mrp_Per_Unit: '100' }

/** In the order of the checks. */
const FAULTS: [member: keyof Price, typed: string, ...messages: string[]][] = [
  ['PackingIn', '', "Select Packing's In (Kg/litter)"],
  ['CreditPrice', '12,5', 'Only numeric value for Credit Price'],
  ['CreditPrice', '-1', 'Value Must Be Possitive For Credit Price'],
  ['Mrp_Per_Unit', 'abc', 'Only numeric value for MRP/Unit', 'Enter MRP/Unit'],
  ['Mrp_Per_Unit', '', 'Enter MRP/Unit'],
  ['Mrp_Per_Unit', '-0.5', 'Value Must Be Possitive For MRP/Unit'],
  ['DiscountPrice', '0x10', 'Only numeric value for Discount Price'],
  ['DiscountPrice', '-3', 'Value Must Be Possitive For Discount Price'],
  ['DiscountPrice', '101', 'MRP Should Be Greater Than Discount'],
  ['StateVolume', '1e3', 'Only numeric value for State Volume'],
  ['StateVolume', '-20', 'Value Must Be Possitive For State Volume'],
]

test.each(FAULTS)('a price with %s "%s" is refused, before any later fault', (member, typed, ...messages) => {
  const position = FAULTS.findIndex((fault) => fault[0] === member && fault[1] === typed)
  const faults = FAULTS.slice(position).reverse()
  const price = { ...sound, ...Object.fromEntries(faults.map(([name, text]) => [name, text])) }
  expect(priceRefusal(price)).toEqual({ empties: member, messages })
})

test.each([
  ['100', ''],
  ['100', '100'],
  ['10.5', '10.9'],
  ['1,200', '1,100'],
])('an MRP of %s passes with the discount "%s"', (Mrp_Per_Unit, DiscountPrice) => {
  expect(priceRefusal({ ...sound, Mrp_Per_Unit, DiscountPrice })).toBeUndefined()
})

test.each([
  ['250', '250', undefined],
  ['250.9', '250.1', undefined],
  ['', '', undefined],
  ['251', '250', { message: 'Discount should be less than the MRP', stays: false }],
  ['3', '.5', { message: 'Discount should be less than the MRP', stays: false }],
  ['251', '', { message: 'Please Select MRP First', stays: true }],
])("a new brand's discount of '%s' against the MRP '%s'", (discount, mrp, objection) => {
  expect(discountObjection(discount, mrp)).toEqual(objection)
})

const named = (Brand_Id: string) => ({ Brand_Id, Brand_Name: `Brand ${Brand_Id}`, Company_Name: 'Rival' })
const carried = (id: string) => ({ ...named(id), Company_Id: '9' })
const added = (id: string) => ({ ...named(id), Competitor_Id: '9', dataIndex: 4 })
const loaded = { ...carried('1'), DETAILS_UID: '77' }

test.each([
  ['one more', true, { added: carried('3') }, [loaded, added('2'), added('3')]],
  ['one that is there', true, { added: carried('1') }, [loaded, added('2')]],
  ['nothing applied', true, { applied: [] }, [loaded, added('2')]],
  ['one unticked', true, { applied: [carried('2')] }, [added('2')]],
  ['applied to a stored retailer', true, { applied: ['3', '1', '1'].map(carried) }, [carried('3'), loaded]],
  ['applied to a new retailer', false, { applied: ['3', '2'].map(carried) }, [added('3'), added('2')]],
])("a retailer's brand rows after %s", (_name, isUpdate, choice, rows) => {
  expect(rowsAfter([loaded, added('2')], choice, { dataIndex: 4, isUpdate })).toEqual(rows)
})

test('a stored retailer’s brands go out as deleted if they are no longer on his form', () => {
  signInAs({})
  const detail = {
    Retailer_Id: '5',
    Retailer_Name: 'Aarti Seeds',
    Retailer_Address: '',
    Retailer_Mobile: '9876501234',
    Retailer_TotalSales: '',
    Territory_Code: '1001',
    Customer_Code: null,
    Discontinue_Status: 0,
    VillageDetails: [],
    MajorCropDetails: [],
    CompitetorDetails: [loaded, carried('2'), carried('3')],
  }
  // The first one was taken out and added again, and another added and taken out.
  const retailer = { ...formOfRetailer({ detail, territory: '' }), brands: [carried('3'), added('1')] }
  const lookups = { salesTerritory: '1001', villages: [], crops: [] }
  expect(updatedRetailerOf(retailer, detail, lookups).CompitetorDetailsDeleted).toEqual([carried('2')])
})
