// The requests for new customers that the back end holds, and the sample ones.
import { IB_LOBS } from '@/core/roles'
import type { DocumentType, RequestEntries } from '@/features/customers/contract'
import { playApproval, startApproval, type Approvable } from '../../server/approvals'
import {
  addCustomer,
  addDays,
  createRandom,
  customersOf,
  depotFor,
  employeeByEmail,
  gstinFor,
  type Company,
  type Customer,
  type Day,
  type Depot,
  type Employee,
  type Random,
  type Territory,
} from '../../company'
import { firmName, mobileNumber, personName, streetAddress } from '../../company/names'
import { createPan } from '../../company/taxNumbers'
import { gstinFilesOf } from './customerRecords'
import { featureState } from '../../server/handler'
import { samplePicture } from '../../company/samplePicture'

type Entries = { [Section in keyof RequestEntries]?: Partial<RequestEntries[Section]> }

/** What a request asks for. */
export interface Application {
  entries: Entries
  /** Base64. */
  documents: Partial<Record<DocumentType, string>>
  territory: Territory
  lob: string
  depot: Depot
}

export interface CustomerRequest extends Application, Approvable {
  code: string
  day: Day
  /** Rupees, as the last approver left them. There is no `exposure` until the credit team has set it. */
  limits: { turnover: number; credit: number; exposure?: number }
  /** Who has opened it, and whether what he read is still what it says. */
  readers: Map<Employee, 'current' | 'outdated'>
  customerCode?: string
}

const CHAINS = { domestic: ['RSM', 'ZM', 'CVT'], ibex: ['RSM_IBEX', 'ZM_IBEX', 'CVT_RS'] }

/** Its way through the chain begins. */
export function openRequest(
  company: Company,
  requester: Employee,
  code: string,
  application: Application,
): CustomerRequest {
  const { entries, territory, lob } = application
  return {
    ...application,
    code,
    day: company.today,
    limits: {
      turnover: Number(entries.creditLimit?.annualSales),
      credit: Number(entries.creditLimit?.creditLimitAmount),
    },
    readers: new Map(),
    approval: startApproval(
      company,
      requester,
      territory,
      CHAINS[IB_LOBS.includes(lob) ? 'ibex' : 'domestic'],
    ),
  }
}

export const nextCode = (requests: Map<string, CustomerRequest>) => `NC${10_001 + requests.size}`

const CUSTOMER_TYPES: Record<string, Customer['type'] | undefined> = {
  '02': 'Distributor',
  '03': 'Distributor',
  '04': 'Institution',
  '05': 'Exporter',
}

export function admitCustomer(company: Company, request: CustomerRequest) {
  const { entries, territory, lob, depot, limits, documents } = request
  const { firm = {}, proprietor = {}, excise = {}, creditLimit = {} } = entries
  const { name = '', city = '', pincode = '', mobileNo = '' } = firm
  const { firmPanNo = '', gstNo = 'NA' } = excise
  const street = [firm.streetHouseNo, firm.address1, firm.address2, firm.address3].filter(Boolean).join(', ')
  const address = { street, city, pinCode: pincode }

  const customer = addCustomer(company, {
    name,
    lob,
    territory,
    depot,
    ...address,
    contactPerson: [proprietor.firstName, proprietor.lastName].filter(Boolean).join(' '),
    mobile: mobileNo,
    pan: firmPanNo.toUpperCase(),
    gstin: gstNo === 'NA' ? undefined : { number: gstNo.toUpperCase(), verified: true },
    type: CUSTOMER_TYPES[creditLimit.customerType ?? ''] ?? 'Dealer',
    annualPlan: limits.turnover,
    creditLimit: limits.credit,
    exposureLimit: limits.exposure ?? limits.credit,
  })
  customer.shippingAddresses.push({ code: `${customer.code}-1`, ...address })
  if (documents.GSTIN)
    gstinFilesOf(company).documents.set(customer.code, {
      GSTIN: documents.GSTIN,
      Extension: 'GST Certificate',
    })
  request.customerCode = customer.code
}

function sampleApplication(
  random: Random,
  territory: Territory,
  lob: string,
  customer?: Customer,
): Application {
  const isIbex = IB_LOBS.includes(lob)
  const name = customer?.name ?? firmName(random, territory.zone.title, isIbex)
  const [firstName, lastName] = personName(random, territory.zone.title).split(' ')
  const [partner2Name, partner2LastName] = personName(random, territory.zone.title).split(' ')
  const firmPanNo = customer?.pan ?? createPan(random, name, isIbex)
  const { state, title: city } = territory
  const mobileNo = mobileNumber(random)
  const annualSales = random.int(26, 60) * 100_000
  const depot = depotFor(territory, lob)
  const picture = samplePicture()

  const entries: Entries = {
    firm: {
      name,
      address1: streetAddress(random, isIbex ? 'Plot' : 'Shop'),
      district: city,
      city,
      pincode: `${territory.pinPrefix}${random.int(101, 420)}`,
      state: state.id,
      typeOfFirm: isIbex ? 'Pvt Ltd.' : 'Partner',
      mobileNo,
      partner1Name: firstName,
      partner1LastName: lastName,
      partner2Name,
      partner2LastName,
    },
    proprietor: {
      firstName,
      lastName,
      mobileNo,
      curruntAddress1: streetAddress(random, 'House'),
      curruntCity: city,
      curruntState: state.id,
    },
    bank: { ACNO: random.digits(12), ACType: 'Current', nameOfBank: `${city} District Co-operative Bank` },
    creditLimit: {
      annualSales: String(annualSales),
      creditLimitAmount: String(annualSales / 4),
      customerType: isIbex ? '04' : '02',
    },
    functions: { territory: territory.id, Lob: lob, deliveryPlant: depot.id },
    excise: {
      firmPanNo,
      gstNo: gstinFor(state.gstCode, firmPanNo),
      pesticidesLicenseNo: `PL${random.digits(6)}`,
    },
  }
  return { entries, territory, lob, depot, documents: { panCard: picture, GSTIN: picture, License: picture } }
}

/** Oldest first: one in every state. */
const SAMPLES: {
  daysAgo: number
  approvals: number
  rejection?: string
  isOld?: boolean
  isAdmitted?: boolean
}[] = [
  { daysAgo: 60, approvals: 0, rejection: 'The licence has run out.', isOld: true },
  { daysAgo: 21, approvals: Infinity, isAdmitted: true },
  { daysAgo: 12, approvals: 1, rejection: 'The credit limit asked for is too high for a first season.' },
  { daysAgo: 6, approvals: 2 },
  { daysAgo: 3, approvals: 1 },
  { daysAgo: 1, approvals: 0 },
]

function seedRequests(company: Company) {
  const random = createRandom('new customers')
  const requests = new Map<string, CustomerRequest>()

  for (const { daysAgo, approvals, rejection, isOld, isAdmitted } of SAMPLES) {
    for (const [account, lob] of Object.entries({ ti: '01', ti_ibex: '03' })) {
      const seller = employeeByEmail(company, `${account}@tova.example`)!
      const territory = company.territories.get([...seller.territories][0]!)!
      // The system before this one gave its requests such codes, and kept their documents as hexadecimal text.
      const code = isOld ? `ABCD${901 + requests.size}` : nextCode(requests)
      // One of the company's own, or the customer lists would change when the requests are first read.
      const customer = isAdmitted
        ? customersOf(company, seller, { LOB: lob }).find(({ gstin }) => gstin)
        : undefined
      const request = openRequest(company, seller, code, sampleApplication(random, territory, lob, customer))
      request.day = addDays(company.today, -daysAgo)
      playApproval(request.approval, addDays(request.day, 1), approvals, rejection)
      request.limits.exposure = customer?.exposureLimit
      request.customerCode = customer?.code
      requests.set(code, request)
    }
  }
  return requests
}

/** By code. */
export const customerRequestsOf = featureState(seedRequests)
