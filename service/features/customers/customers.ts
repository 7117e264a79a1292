/*
 * Answers the customer paths: lists, the full record, photos, GSTIN details and statement
 * requests. Paths that name a customer go through `visibleCustomer` before anything is read or
 * written for him, while the lists take their customers from `customersOf` for the signed-in user.
 * A GSTIN is kept on the customer himself and its document in the feature's own state; photos and
 * statements go into the files shared with the master rows.
 */
import { fromDateText, isEarlierDay, toDateText } from '@/core/dates'
import { DOMESTIC_LOBS } from '@/core/roles'
import { hasGstinShape, hasZSecondLast, isGstinOfPan, isGstinOfState } from '@/core/taxNumbers'
import type { CustomerService, GstinUpdate } from '@/features/customers/contract'
import { customersOf, dateText, type Customer } from '../../company'
import {
  SAMPLE_CERTIFICATE,
  advanceTermsOf,
  customerRecordOf,
  gstinFilesOf,
  listItemOf,
  visibleCustomer,
} from './customerRecords'
import {
  forbid,
  notFound,
  ok,
  refuse,
  type Context,
  type Handlers,
  type Received,
} from '../../server/handler'
import { customerFilesOf } from '../sync/masterRows'
import { samplePicture } from '../../company/samplePicture'

/** Named after the menu entries that they hide. */
const MODULES = ['customerportfolio_menu', 'GstINVerficationID', 'workflows_menu', 'workflowsib_menu']

/** By character code, as the device's database orders them. */
const byName = (a: Customer, b: Customer) => Number(a.name > b.name) - Number(a.name < b.name)

/**
 * The text has to survive parsing and formatting unchanged, which 31-02-2026 does not. The leading
 * digit is asked for as well, so that an empty or wordy text cannot pass by coming back the same.
 */
const isDateText = (text = '') => toDateText(fromDateText(text)) === text && /^\d/.test(text)

function addGstin(
  { gstNo = '', GSTIN, Extension }: Partial<Received<GstinUpdate>>,
  customer: Customer,
  { company }: Context,
) {
  // Shape and state must fit or the number is refused. A mismatch with the customer's PAN is no
  // refusal: the number is stored, but as not verified.
  const isValid =
    hasGstinShape(gstNo) && hasZSecondLast(gstNo) && isGstinOfState(gstNo, customer.territory.state.gstCode)
  if (!isValid) refuse('The GSTIN is not valid for this customer.')
  // Stands before the assignment, so a missing document does not leave the customer with a new
  // number.
  if (!GSTIN || !Extension) refuse('The GSTIN document is missing.')
  // Stands in for the check with the tax authority.
  customer.gstin = { number: gstNo.toUpperCase(), verified: isGstinOfPan(gstNo, customer.pan) }
  // Replaces a document filed earlier for the same customer.
  gstinFilesOf(company).documents.set(customer.code, { GSTIN, Extension })
}

/**
 * Takes back both halves of `addGstin`, since the number and its document belong together.
 */
function deleteGstin(customer: Customer, { company }: Context) {
  customer.gstin = undefined
  gstinFilesOf(company).documents.delete(customer.code)
}

function submitGstins(codes: string, context: Context) {
  // The handler puts 'NA' where no customer was sent, so both cases end here.
  if (codes === 'NA') refuse('Please check at least one customer.')
  // All codes are looked up, and then all GSTINs tested, before the first day is recorded. If the
  // second of "C1,C2" fails, C1 is not marked as submitted either.
  const checked = codes.split(',').map((code) => visibleCustomer(context, code))
  if (checked.some(({ gstin }) => !gstin))
    refuse('Please update your GSTIN number then you can proceed to verify!')
  const { company } = context
  for (const { code } of checked) gstinFilesOf(company).submittedOn.set(code, company.today)
}

export const customers: Handlers<CustomerService> = {
  'SalesReturn/EmployeeHierarchyStatus': {
    actor: 'Employee_Code',
    isForInactive: true,
    // The configuration values carry no names, so their order is part of the answer: code, name,
    // role, active.
    answer: (_request, { user }) => ({
      ...ok(MODULES.map((ModuleName) => ({ ModuleName, Flag: 'Y' }))),
      Configuration: [user.code, user.name, user.role, user.active ? 'Y' : 'N'].map((Value) => ({ Value })),
    }),
  },

  'Customer/GetCustomerList': {
    actor: null,
    answer: (scope, { company, user }) =>
      ok({
        CustomerCollection: customersOf(company, user, scope)
          .sort(byName)
          .map((customer) => listItemOf(company, customer)),
      }),
  },

  // Both modules that ask for it are domestic ones.
  'Customer/GetCustomerListModuleWise': {
    actor: null,
    answer: (scope, { company, user }) =>
      ok({
        CustomerCollection: customersOf(company, user, scope)
          .filter(({ lob }) => DOMESTIC_LOBS.includes(lob))
          .sort(byName)
          .map((customer) => listItemOf(company, customer)),
      }),
  },

  'Customer/GetCustomerListModuleWiseAdvBiling': {
    actor: 'Employee_Code',
    // The same entries as the plain list, each with the customer's advance payment terms added.
    answer: (scope, { company, user }) =>
      ok({
        CustomerCollection: customersOf(company, user, scope)
          .sort(byName)
          .map((customer) => ({ ...listItemOf(company, customer), ...advanceTermsOf(customer) })),
      }),
  },

  'Customer/GetCustomer': {
    actor: null,
    answer: ({ CustomerUID }, context) =>
      ok({ Customer: customerRecordOf(context.company, visibleCustomer(context, CustomerUID)) }),
  },

  'Customer/InsertAndUpdateCustomerPortfolio': {
    actor: 'ModifiedBy',
    answer(photo, context) {
      // The code is taken from the customer found and not from the request, so the photo is filed
      // under a customer who exists and whom the user may see.
      const { code } = visibleCustomer(context, photo.CustomerCode)
      if (!photo.Image) refuse('The photo is missing.')
      customerFilesOf(context.company).photos.set(code, photo.Image)
      return ok('success')
    },
  },

  'Customer/GetCustomerProfileImage': {
    actor: null,
    // A missing photo is refused as not found, whereas the GSTIN path below answers a missing
    // number with blank fields.
    answer({ Customer_Code }, context) {
      const { code } = visibleCustomer(context, Customer_Code)
      const Image =
        customerFilesOf(context.company).photos.get(code) ?? notFound('The customer has no photo.')
      return ok({ Image })
    },
  },

  'Customer/GetCustomerGSTImage': {
    actor: null,
    answer({ Customer_Code }, context) {
      const { code, gstin } = visibleCustomer(context, Customer_Code)
      if (!gstin) return ok({ gstNo: '', GSTIN: '', Extension: '' })
      // Customers who came with a GSTIN have no filed document until somebody adds one, and get
      // the sample picture under the sample name.
      const filed = gstinFilesOf(context.company).documents.get(code)
      return ok({
        gstNo: gstin.number,
        ...(filed ?? { GSTIN: samplePicture(), Extension: SAMPLE_CERTIFICATE }),
      })
    },
  },

  'Customer/InsertCustomerGSTDetail': {
    // "submit" names nobody, so the other two are checked here.
    actor: null,
    answer(update, context) {
      const { Type, Customer_Code = 'NA', Employee_Code } = update
      // The order of the branches carries the check: adding and deleting are reached only when the
      // employee named is the signed-in user. An unknown type is refused last and changes nothing.
      if (Type === 'submit') submitGstins(Customer_Code, context)
      else if (Employee_Code !== context.user.code) forbid('The request names another employee.')
      else if (Type === 'ADD') addGstin(update, visibleCustomer(context, Customer_Code), context)
      else if (Type === 'DELETE') deleteGstin(visibleCustomer(context, Customer_Code), context)
      else refuse('The kind of change is unknown.')
      return ok('success')
    },
  },

  'CustomerStatement/SubmitCustomerStatement': {
    actor: 'Email',
    answer({ Customer_Code, From_Date, To_Date }, context) {
      const { code } = visibleCustomer(context, Customer_Code)
      // Each date is tested by itself first, so the comparison only ever sees two real days.
      if (!isDateText(From_Date) || !isDateText(To_Date) || isEarlierDay(To_Date, From_Date))
        refuse('The period is not valid.')

      const { statements } = customerFilesOf(context.company)
      const row = {
        Request_Date: dateText(context.company.today),
        From_Date,
        To_Date,
        Status: 'Request processing in SAP',
      }
      // Appends by storing a new array, which also covers a customer's first statement, when there
      // is no list yet.
      statements.set(code, [...(statements.get(code) ?? []), row])
      return ok(row)
    },
  },
}
