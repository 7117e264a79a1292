// All that differs between the domestic and the IB/EX flow.
import { DOMESTIC_LOBS, IB_LOBS } from '@/core/roles'
import type { Route } from '@/core/route'
import { userData } from '@/core/user'
import { notBelow, numbersOnly, rule, together, type NumberRule } from '@/ui/fields/numberRule'
import * as routes from '../routes'

export interface Line {
  title: string
  lobs: string[]
  routes: {
    summary: Route
    check: Route
    form: Route<{ fType: string }>
    detail: Route<{ requestId: string }>
  }
  /** Why the user may not start a request. */
  refusalOfUser?(): string | undefined
  nameProblem?(name: string): string | undefined
  /** Of the duplicate check's numbers, and of the form's. */
  numbers: { check: NumberRule; form: NumberRule }
  birthDateRefusal: string
  /** The types of firm to choose from. Without them the type follows from the firm's PAN. */
  firmTypes?: string[]
  /** The types of firm that open the second and third partner. */
  partnerships: string[]
  /** By key. */
  customerTypes: Record<string, string>
}

const domesticNumber = together(
  notBelow(0, 'Value must be Positive ', '0'),
  numbersOnly('Value must be Number ', '0'),
)
const ibNotNegative = notBelow(0, 'Value must be Possitive ', '0')

export const domestic: Line = {
  title: 'New Customer',
  lobs: DOMESTIC_LOBS,
  routes: {
    summary: routes.NewCustomerApproverSummary,
    check: routes.CustomerDuplicationCheck,
    form: routes.NewCustomerRequestForm,
    detail: routes.NewCustomerRequestDetail,
  },
  refusalOfUser() {
    const { LOB } = userData.value
    if (LOB.length && LOB.every(({ Id }) => IB_LOBS.includes(Id)))
      return 'Not permited to create customer for IB/EX please contact IT team.'
  },
  numbers: { check: domesticNumber, form: domesticNumber },
  birthDateRefusal: " Birthdate date cannot be greater than or equal to today's date",
  partnerships: ['Partner', 'Company'],
  customerTypes: { '01': 'Dealer', '02': 'Distributor', '03': 'Super Distributor' },
}

export const ibex: Line = {
  title: 'New Customer IB/EX',
  lobs: IB_LOBS,
  routes: {
    summary: routes.IBNewCustomerApproverSummary,
    check: routes.IBCustomerDuplicationCheck,
    form: routes.IBNewCustomerRequestForm,
    detail: routes.IBNewCustomerRequestDetail,
  },
  nameProblem(name) {
    if (name.length < 2) return 'Please enter Firm Name minimum 2 character long.'
    if (!/^[a-z][a-z\d& ]{2,35}$/i.test(name)) return 'Firm name only accept Alphanumeric, & and space'
  },
  numbers: {
    check: rule(ibNotNegative, numbersOnly('Value must be Number ', '0')),
    form: rule(ibNotNegative, numbersOnly('', '0')),
  },
  birthDateRefusal: "Birthdate cannot be greater than or equal to today's date",
  firmTypes: ['Proprietor', 'Partnership', 'Pvt Ltd.', 'Public Ltd.', 'Government', 'Other'],
  partnerships: ['Partnership', 'Pvt Ltd.'],
  customerTypes: { '02': 'Distributor', '04': 'Institution', '05': 'Exporter' },
}
