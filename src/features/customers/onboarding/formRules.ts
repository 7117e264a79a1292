// What one entry of the request form does to another.
import { toNumber } from '@/core/money'
import { hasPanShape, holderKindOfPan } from '@/core/taxNumbers'
import type { Rule } from '@/core/validators'
import { noLeadingZero, notBelow, numbersOnly, together, uncut } from '@/ui/fields/numberRule'
import type { Line } from './lines'
import { ADDRESS_PARTS, type RequestDraft } from './request'

const FIRM_TYPES: Record<string, string | undefined> = {
  A: 'Association of persons (AOP)',
  B: 'Body of Individuals',
  C: 'Company',
  F: 'Partner',
  G: 'Government',
  H: 'Hindu Undivided Family (HUF)',
  J: 'Artificial Juridical Person',
  L: 'Local Authority',
  P: 'Proprietor',
  T: 'Trust',
}

const firmTypeOf = (pan: string) => FIRM_TYPES[holderKindOfPan(pan)] ?? ''

export const hasPartners = (line: Line, { firm }: RequestDraft) => line.partnerships.includes(firm.typeOfFirm)

export function emptyFurtherPartners({ firm }: RequestDraft) {
  for (const place of [2, 3] as const)
    for (const part of ['Name', 'LastName', 'Mobile'] as const) firm[`partner${place}${part}`] = ''
}

/** Putting right a slip in the PAN costs no partner, unless the firm turns out to have none. */
export function followFirmPan(line: Line, draft: RequestDraft) {
  if (line.firmTypes) return
  const pan = draft.excise.firmPanNo
  draft.firm.typeOfFirm = firmTypeOf(pan)
  if (hasPanShape(pan) && !hasPartners(line, draft)) emptyFurtherPartners(draft)
}

export function followSameAddress({ proprietor, isSameAddress }: RequestDraft) {
  for (const part of ADDRESS_PARTS)
    proprietor[`permanent${part}`] = isSameAddress ? proprietor[`currunt${part}`] : ''
}

const LEAST_DISTRIBUTOR_SALES = 2_500_000

const sellsEnough = ({ creditLimit }: RequestDraft) =>
  toNumber(creditLimit.annualSales) >= LEAST_DISTRIBUTOR_SALES

export function followAnnualSales(draft: RequestDraft) {
  if (!sellsEnough(draft)) draft.creditLimit.customerType = ''
}

export const salesFitType =
  (line: Line): Rule<RequestDraft> =>
  (key, draft) => {
    if ((key !== '02' && key !== '03') || sellsEnough(draft)) return
    const type = line.customerTypes[key] ?? 'Distributor'
    return `To select ${type}, Projected Annual Sales must be greater or equal to 25L.`
  }

const whenFilledIs =
  (pattern: RegExp) =>
  (message: string): Rule =>
  (value) =>
    !value || pattern.test(String(value)) ? undefined : message

// The shared rules for them take whatever reads as a number, "4.2210399999" and "1e10000000" among them.
export const isPinCode = whenFilledIs(/^[1-9]\d{5}$/)
export const isPhoneNumber = whenFilledIs(/^\+?\d{10,15}$/)
export const isAccountNumber = whenFilledIs(/^\d{6,20}$/)

export const MOBILE_NUMBER = uncut(
  together(
    notBelow(0, 'Value must be Possitive '),
    numbersOnly('Value must be Number '),
    noLeadingZero('Enter valid Number '),
  ),
)
