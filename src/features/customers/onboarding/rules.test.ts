/*
 * Checks the rules of the onboarding forms for the domestic and the IB/EX flow without a back end.
 * Whole sections are run through useForm and judged by the message that the user is told, while
 * single rules and handlers are called directly on a draft. Both the list of messages and the
 * signed-in user are set again before each test, so a message cannot carry over from one case to
 * the next.
 */
import { beforeEach, expect, test } from 'vitest'
import { ref } from 'vue'
import { TodayDate, getDateAfterGivendays } from '@/core/dates'
import { recordFeedback, signInAs } from '@/core/testing'
import { beforeToday, notAfterToday } from '@/core/validators'
import { checkNumber, readName } from '@/ui/fields/numberRule'
import { useForm } from '@/ui/forms/useForm'
import type { DuplicateCheck, RequestDetails, StoredEntries } from '../contract'
import { draftOfCheck, draftOfCopy, draftOfUpdate } from './arrival'
import { limitsOf, limitsToSend } from './decision'
import { blankCheck, checkSections, stateChoicesOf } from './duplicateCheck'
import * as rules from './formRules'
import { formSections, type Tab } from './formSections'
import { domestic, ibex, type Line } from './lines'
import { draftOf, requestOf, type RequestDraft } from './request'

const PAN = 'ABCFD1234E'
/**
 * A GSTIN that fits the PAN: the state code 27, the ten characters of the PAN and three more,
 * fifteen in all.
 */
const GSTIN = `27${PAN}1Z5`
/**
 * The id of a state and its GST code are different numbers, so a mix-up of the two would show.
 */
const states = [
  { S_Id: '111', S_Title: 'Gujarat', GST_S_Id: '24' },
  { S_Id: '121', S_Title: 'Maharashtra', GST_S_Id: '27' },
]
/**
 * Passes the check on both lines, so that each case below fails only for what it changes.
 */
const checked = {
  ...blankCheck().duplicateCheck,
  Name: 'Kale Agro',
  PanNo: PAN,
  GstNo: GSTIN,
  GST_S_Id: '27',
}

let told: string[]
beforeEach(() => {
  told = recordFeedback()
  signInAs({ DEVICE_UID: 'phone' })
})

const ONLY = 'Firm name only accept Alphanumeric, & and space'

// A case without a message must pass. For IB/EX the pattern takes one letter and up to 35
// characters after it, so 36 are accepted and 37 are not. The last case has two problems and fixes
// which is told first, that of the PAN.
test.each<[Line, Partial<DuplicateCheck>, string?]>([
  [domestic, {}],
  [domestic, { Name: 'A-1 (Agro)' }],
  [domestic, { GstNo: 'NA', GST_S_Id: '' }],
  [domestic, { Name: '' }, 'Please enter Firm Name.'],
  [domestic, { PanNo: '' }, 'Please Enter Valid PAN number!'],
  [domestic, { GstNo: '' }, 'Please enter the GSTIN, or choose No under GSTIN Applicable.'],
  [domestic, { GST_S_Id: '24' }, 'First two digit should be match with State GST Code.(24)'],
  [domestic, { GST_S_Id: '' }, 'Please Select State'],
  [ibex, { Name: 'A'.repeat(36) }],
  [ibex, { Name: 'A'.repeat(37) }, ONLY],
  [ibex, { Name: 'A' }, 'Please enter Firm Name minimum 2 character long.'],
  [ibex, { Name: 'AB' }, ONLY],
  [ibex, { Name: 'Agro_Mart' }, ONLY],
  [ibex, { Name: '3 Agro' }, ONLY],
  [ibex, { Name: 'AB', PanNo: '' }, 'Please Enter Valid PAN number!'],
])('duplicate check %#', async (line, entries, message) => {
  // The sections are given as a function of the form, since their rules depend on its entries.
  // Only the first message counts.
  const record = ref({ duplicateCheck: { ...checked, ...entries }, gstinApplies: '' })
  await useForm(record, (form) => checkSections(line, form)).doValidations()
  expect(told[0]).toBe(message)
})

// The placeholder also stands alone when there are no states, and a row with the id '0' does not
// add a second one.
test('the state choices begin with one placeholder', () => {
  const shown = (rows: typeof states) => stateChoicesOf(rows).map(({ DS_Title }) => DS_Title)
  expect(shown(states)).toEqual(['Please Select Value', 'Gujarat (24)', 'Maharashtra (27)'])
  expect(shown([])).toEqual(['Please Select Value'])
  expect(shown([{ S_Id: '0', S_Title: 'None', GST_S_Id: '' }])).toHaveLength(1)
})

// He is turned away only if all his lines belong to IB/EX. The empty list needs its own case,
// because `every` is true for it and the length must be asked first.
test.each([
  [['03', '04'], true],
  [['03', '05'], false],
  [[], false],
])('a user of the lines %j is turned away from the domestic flow: %s', (lobs, isRefused) => {
  signInAs({ LOB: lobs.map((Id) => ({ Id, Title: Id })) })
  expect(!!domestic.refusalOfUser?.()).toBe(isRefused)
})

// The GST code '27' leads back to the state id '121', and the F in fourth place of the PAN makes
// the firm a partnership. IB/EX leaves the type empty, as it is chosen by hand there.
test('the form starts from what was checked', () => {
  const { firm, excise } = draftOfCheck(domestic, { ...checked, isDuplicate: 1 }, states)
  expect(firm).toMatchObject({ RequestCode: null, isDuplicate: 1, state: '121', typeOfFirm: 'Partner' })
  expect(excise).toMatchObject({ gstNo: GSTIN, firmPanNo: PAN })
  expect(draftOfCheck(ibex, checked, states).firm.typeOfFirm).toBe('')
})

/**
 * Names another employee, so that the next test can see him replaced by the signed-in user.
 */
const Request: StoredEntries = { firm: { name: 'Kale Agro', RequestCode: 'NC1', EmployeeCode: 'other' } }
const stored = { Request_Code: 'NC1', Request, imageList: [{ description: 'panCard' }] } as RequestDetails

// The copy loses its request code and is marked, the update keeps its code and has no mark. Twelve
// empty texts stand for the twelve document types, even though a PAN card is stored.
test('a copy is a new request of this user, and neither it nor an update carries a document', () => {
  const [copy, update] = [requestOf(draftOfCopy(stored)), requestOf(draftOfUpdate(stored))]
  expect(copy).toMatchObject({ isErrorRejected: true, firm: { RequestCode: null, EmployeeCode: 'E1' } })
  expect(update).toMatchObject({ isErrorRejected: undefined, firm: { RequestCode: 'NC1' } })
  for (const { documents } of [copy, update]) expect(Object.values(documents)).toEqual(Array(12).fill(''))
})

/**
 * Validates one tab of the domestic form and returns the last message, or undefined if the tab
 * passes. The sections are built from the draft that the form hands over, so fields that depend on
 * other entries follow them.
 */
async function problemOf(draft: RequestDraft, tab: Tab) {
  const lists = { states, territories: [], depots: [] }
  const form = useForm(ref(draft), (draft) => formSections({ line: domestic, lists, draft }))
  return (await form.doValidations(tab)) ? undefined : told.at(-1)
}

/**
 * The five required entries of the proprietor tab, without which each case would stop at a missing
 * field.
 */
const filledIn = {
  firstName: 'Anil',
  lastName: 'Kale',
  mobileNo: '9822054321',
  curruntAddress1: '3 Temple Road',
  curruntCity: 'Sinnar',
}

// A decimal point is refused in a mobile number and in a PIN code, although both are read as
// numbers. A marriage today passes and one tomorrow does not.
test.each([
  [{ residencePhone: '+912551220011', curruntPinCode: '422103', DOM: TodayDate() }, undefined],
  [{ mobileNo: '1234.56789' }, 'Please enter a valid Mobile No.'],
  [{ curruntPinCode: '4.2210399999' }, 'Please enter a valid PIN Code.'],
  [{ DOM: getDateAfterGivendays(TodayDate(), 1) }, 'Date of Marriage cannot be in the future.'],
])('a proprietor with %j', async (entries, message) => {
  expect(await problemOf(draftOf({ proprietor: { ...filledIn, ...entries } }), 'proprietor')).toBe(message)
})

// Spaces inside one number are taken out, but two numbers are not joined: the first is kept and
// the user is told. Length is not judged in this step, so twenty digits pass it without a message.
test.each([
  ['+91 98220 12345', '+919822012345', []],
  ['9822012345 9822012346', '9822012345', ['Value must be Number ']],
  ['98220123459822012346', '98220123459822012346', []],
])('the mobile number "%s" becomes "%s"', (typed, text, messages) => {
  const { MOBILE_NUMBER } = rules
  expect(checkNumber(readName(typed, MOBILE_NUMBER), MOBILE_NUMBER)).toMatchObject({ text, messages })
})

test('an account number is digits', async () => {
  const draft = draftOf({ bank: { ACNO: 'none at all' } })
  expect(await problemOf(draft, 'bank')).toBe('Please enter a valid Account No.')
})

// The stored record has a PAN card. The copy must attach it again, while the update gets past it
// and stops at the GST certificate, which is needed because its GSTIN is empty and not the entry
// for none.
test('an update does without the documents that are stored; a copy does not', async () => {
  expect(await problemOf(draftOfCopy(stored), 'documents')).toBe('Please attach the PAN Card.')
  expect(await problemOf(draftOfUpdate(stored), 'documents')).toBe('Please attach the GST Certificate.')
})

// The GSTIN begins with 27, so state '111' with code 24 does not fit. State '999' is not in the
// list and leaves the brackets of the message empty.
test.each([
  ['121', PAN, undefined],
  ['111', PAN, 'First two digit should be match with State GST Code.(24)'],
  ['999', PAN, 'First two digit should be match with State GST Code.()'],
  ['121', 'ABCFD9999E', 'Your GSTIN Number is not Matching with PAN Number !'],
])("the GSTIN is checked against the form's own state %s and PAN %s", async (state, firmPanNo, message) => {
  expect(await problemOf(draftOf({ firm: { state }, excise: { firmPanNo, gstNo: GSTIN } }), 'excise')).toBe(
    message,
  )
})

// The fourth letter decides, in either case: P makes a proprietor, F a partner, and E no known
// type. A complete PAN that is not a partnership's empties the second partner. An empty or
// incomplete one clears only the type, so that partners are not lost while the PAN is being typed.
test.each([
  ['abcpd1234e', 'Proprietor', ''],
  ['ABCED1234E', '', ''],
  ['', '', 'Meera'],
  ['ABFD1234E', '', 'Meera'],
  ['ABCFD9999E', 'Partner', 'Meera'],
])('the PAN "%s" makes the firm "%s"', (firmPanNo, typeOfFirm, partner2Name) => {
  const draft = draftOf({ firm: { typeOfFirm: 'Partner', partner2Name: 'Meera' }, excise: { firmPanNo } })
  rules.followFirmPan(domestic, draft)
  expect(draft.firm).toMatchObject({ typeOfFirm, partner2Name })
})

// The bound of 25L is 2500000 and is itself accepted, with or without commas. Type '01' has no
// bound and is not refused, yet a change to low sales empties it like the others.
test.each([
  [
    '2499999',
    '03',
    'To select Super Distributor, Projected Annual Sales must be greater or equal to 25L.',
    '',
  ],
  ['', '02', 'To select Distributor, Projected Annual Sales must be greater or equal to 25L.', ''],
  ['2500000', '03', undefined, '03'],
  ['25,00,000', '03', undefined, '03'],
  ['100', '01', undefined, ''],
])('sales of "%s" and the type %s', (annualSales, customerType, refusal, afterChange) => {
  const draft = draftOf({ creditLimit: { annualSales, customerType } })
  expect(rules.salesFitType(domestic)(customerType, draft)).toBe(refusal)
  rules.followAnnualSales(draft)
  expect(draft.creditLimit.customerType).toBe(afterChange)
})

// The offsets stand for yesterday, today and tomorrow; the two rules differ only on today.
test('today is too late for a birth, and in time for a demand draft', () => {
  const days = [-1, 0, 1].map((offset) => getDateAfterGivendays(TodayDate(), offset))
  expect(days.map((day) => beforeToday('no')(day, {}))).toEqual([undefined, 'no', 'no'])
  expect(days.map((day) => notAfterToday('no')(day, {}))).toEqual([undefined, undefined, 'no'])
})

// An untouched limit keeps its text down to the '.00', and an exposure of '0' stays '0'. An
// emptied limit must not fall back to the 100000 that was stored.
test('a limit that nobody has set goes back as it came, and an emptied one empty', () => {
  const request = {
    Projected_Annual_Turnover: '2500000.00',
    Proposed_Max_Credit_Limit: '100000',
    Exposure_Max_CrLimit: '0',
  } as RequestDetails
  expect(limitsToSend(limitsOf(request), request)).toEqual(request)
  expect(limitsToSend({ ...limitsOf(request), Proposed_Max_Credit_Limit: '' }, request)).toEqual({
    ...request,
    Proposed_Max_Credit_Limit: '',
  })
})
