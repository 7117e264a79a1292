// A customer in the online answers, made of the rows that the device downloads.
import type { CustomerListItem, CustomerRecord, GstinDocument } from '@/features/customers/contract'
import { createRandom, maySee, standingOf, type Company, type Customer, type Day } from '../../company'
import { featureState, forbid, notFound, type Context } from '../../server/handler'
import { creditRow, customerLists, customerRows } from '../sync/masterRows'

/** The way to a customer named in a request: anybody who may not see him is refused. */
export function visibleCustomer({ company, user }: Context, code: string | undefined): Customer {
  const customer = company.customers.get(String(code)) ?? notFound('There is no such customer.')
  return maySee(user, customer) ? customer : forbid('The customer is not one of yours.')
}

/** By customer code. */
export const gstinFilesOf = featureState(() => ({
  documents: new Map<string, GstinDocument>(),
  submittedOn: new Map<string, Day>(),
}))

/** The name of a sample customer's GSTIN document, until somebody files another. */
export const SAMPLE_CERTIFICATE = 'gst-certificate.png'

export function listItemOf(company: Company, customer: Customer): CustomerListItem {
  const credit = creditRow(customer, standingOf(company, customer))
  return {
    Customer_Code: customer.code,
    Customer_Name: customer.name,
    City: customer.city,
    Territory_Name: customer.territory.title,
    gstNo: customer.gstin?.number ?? '',
    IsVerified: Number(!!customer.gstin?.verified),
    GST_S_Id: customer.territory.state.gstCode,
    OS: credit.Customer_OS,
    Customer_OD: credit.Customer_OD,
    Customer_LOB: customer.lob,
    Blocked: credit.Blocked === 'Y',
    Allow_Blocked_Cust_For_New_Order: credit.Allow_Blocked_Cust_For_New_Order,
  }
}

/** Some customers have to pay in advance, and a few of those are excused. */
export function advanceTermsOf({ code }: Customer) {
  const random = createRandom(`advance ${code}`)
  const paysInAdvance = random.chance(0.4)
  return {
    AdvFlag: paysInAdvance ? 'Y' : 'N',
    IsCustomerInException: paysInAdvance && random.chance(0.25) ? 'Y' : 'N',
  }
}

export function customerRecordOf(company: Company, customer: Customer): CustomerRecord {
  const { code, territory, depot, gstin } = customer
  const {
    Overdue,
    Payments,
    Orders,
    AccountSummary,
    ShippingDetails,
    Customer_Profile_Image,
    Blocked,
    ...facts
  } = customerRows(company)(customer)
  return {
    ...customerLists(company, customer),
    Customer: {
      ...facts,
      Zone_Name: territory.zone.title,
      State_Name: territory.state.title,
      Region_Name: territory.region.title,
      Territory_Name: territory.title,
      Depot_Name: depot.title,
      Customer_Blocked_Status: Blocked === 'Y',
      gstNo: gstin?.number ?? '',
      Extension: gstin ? (gstinFilesOf(company).documents.get(code)?.Extension ?? SAMPLE_CERTIFICATE) : '',
    },
  }
}
