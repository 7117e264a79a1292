import { APPROVAL } from '@/core/approval'
import { hasPanShape } from '@/core/taxNumbers'
import { isGSTNumber, type GstinHolder } from '@/core/validators'
import type {
  DocumentType,
  DuplicateSearch,
  NewCustomerRequest,
  NewCustomerService,
  RequestDetails,
  RequestStanding,
} from '@/features/customers/contract'
import {
  approvalRowsOf,
  approve,
  followed,
  listsFor,
  mayDecide,
  outcomeOf,
  reject,
  rejectionOf,
  statusTextOf,
  stepToDecide,
} from '../../server/approvals'
import { dateText, depotFor, type Customer, type Employee } from '../../company'
import {
  checkActor,
  forbid,
  notFound,
  ok,
  refuse,
  refuseIf,
  type Context,
  type Handlers,
  type Received,
} from '../../server/handler'
import {
  admitCustomer,
  customerRequestsOf,
  nextCode,
  openRequest,
  type Application,
  type CustomerRequest,
} from './newCustomerRequests'

const DOCUMENT_TITLES: Record<DocumentType, string> = {
  cheque1: 'Blank Cheque 1',
  cheque2: 'Blank Cheque 2',
  DD: 'Demand Draft',
  firm: 'Firm Photo 1',
  Firm_Photo2: 'Firm Photo 2',
  Firm_Photo3: 'Firm Photo 3',
  proprietor: 'Proprietor Photo',
  panCard: 'PAN Card',
  GSTIN: 'GST Certificate',
  License: 'Licence',
  AddressProof: 'Address Proof',
  AuthorityLetter: 'Authority Letter',
}

const filedTypes = (documents: Application['documents']) =>
  (Object.keys(DOCUMENT_TITLES) as DocumentType[]).filter((type) => documents[type])

function isDuplicate(customer: Customer, { Name, City, PinCode, VatNo, PanNo, GstNo }: DuplicateSearch) {
  const same = (own: string | undefined, sought?: string) =>
    !!own && own.toLowerCase() === sought?.toLowerCase()
  return (
    (same(customer.name, Name) && (same(customer.city, City) || same(customer.pinCode, PinCode))) ||
    same(customer.vatNumber, VatNo) ||
    same(customer.pan, PanNo) ||
    same(customer.gstin?.number, GstNo)
  )
}

function rupees(text: string | undefined, name: string) {
  const amount = text?.trim() ? Number(text) : NaN
  return Number.isFinite(amount) && amount >= 0 ? amount : refuse(`The ${name} is not valid.`)
}

const gstinRule = isGSTNumber('The GSTIN is not valid.', (holder: GstinHolder) => holder)

function applicationOf(form: Partial<Received<NewCustomerRequest>>, { company, user }: Context): Application {
  const { firm, proprietor, bank, creditLimit, functions, excise, documents } = form
  if (!firm?.name?.trim() || !creditLimit || !functions || !excise) refuse('The request is not complete.')
  checkActor(user, firm.EmployeeCode)

  const { Lob: lob, deliveryPlant } = functions
  const territory = company.territories.get(functions.territory)
  if (!territory || !user.territories.has(territory.id) || !user.lobs.includes(lob)) forbid()
  const depot = depotFor(territory, lob)
  if (deliveryPlant !== depot.id) refuse('The delivery plant does not supply this territory.')

  if (!hasPanShape(excise.firmPanNo)) refuse('The PAN is not valid.')
  const stateGstCode = company.allStates.find(({ id }) => id === firm.state)?.gstCode ?? ''
  refuseIf(gstinRule(excise.gstNo, { pan: excise.firmPanNo, stateGstCode }))
  rupees(creditLimit.annualSales, 'projected annual sales')
  rupees(creditLimit.creditLimitAmount, 'credit limit')

  const filed = documents ? filedTypes(documents).map((type) => [type, documents[type]]) : []
  return {
    entries: {
      firm: { ...firm, isDuplicate: firm.isDuplicate === '1' ? 1 : 0 },
      proprietor,
      bank,
      creditLimit,
      functions,
      excise,
    },
    documents: Object.fromEntries(filed),
    territory,
    lob,
    depot,
  }
}

const SECTIONS = {
  firm: {},
  proprietor: {},
  bank: {},
  creditLimit: {},
  functions: {},
  excise: {},
  documents: {},
}

const STATUS = { pending: APPROVAL.present, approved: APPROVAL.approved, rejected: APPROVAL.rejected }

const standingOf = ({ code, day, approval }: CustomerRequest): RequestStanding => ({
  Request_Code: code,
  Request_Date: dateText(day),
  Status: STATUS[outcomeOf(approval)],
  Status_Desc: statusTextOf(approval),
})

function detailsOf(request: CustomerRequest, user: Employee): RequestDetails {
  const { approval, limits } = request
  return {
    ...standingOf(request),
    Requestor_Code: approval.requester.code,
    Requestor_Name: approval.requester.name,
    CheckApprover: Number(mayDecide(user, approval)),
    Reason: rejectionOf(approval)?.reason ?? '',
    Customer_Code: request.customerCode ?? '',
    Projected_Annual_Turnover: limits.turnover,
    Proposed_Max_Credit_Limit: limits.credit,
    Exposure_Max_CrLimit: limits.exposure ?? 0,
    Request: request.entries,
    imageList: filedTypes(request.documents).map((type) => ({
      title: DOCUMENT_TITLES[type],
      description: type,
      data: '',
    })),
    Approval_Heirarchy: approvalRowsOf(approval),
  }
}

const requestFor = ({ company, user }: Context, code = '') =>
  followed(user, customerRequestsOf(company).get(code))

export const newCustomers: Handlers<NewCustomerService> = {
  // Across the whole company: a firm that another territory serves is a duplicate all the same.
  'Filters/GetCheckedCustomer': {
    actor: null,
    nested: { State: [{}] },
    answer(search, { company }) {
      const Customer = [...company.customers.values()]
        .filter((customer) => isDuplicate(customer, search))
        .map(({ code, name, city }) => ({ Code: code, Name: name, City: city }))
      return { Code: Customer.length ? 301 : 200, Data: { Customer } }
    },
  },

  'NewCustomer/RequesterSummary': {
    actor: 'UserUID',
    answer: (_request, { company, user }) =>
      ok(
        listsFor(user, customerRequestsOf(company).values(), (request) => ({
          ...standingOf(request),
          Customer_Name: request.entries.firm?.name ?? '',
          Lob_Code: request.lob,
        })),
      ),
  },

  'NewCustomer/GetRequestDetails': {
    actor: 'UserUID',
    answer({ RequestCode }, context) {
      const request = requestFor(context, RequestCode)
      request.readers.set(context.user, 'current')
      return ok(detailsOf(request, context.user))
    },
  },

  'NewCustomer/CreateNewCustomer': {
    actor: null,
    nested: SECTIONS,
    created: ({ Data }) => `Request ${Data.Request_Code}`,
    answer(form, context) {
      const { company, user } = context
      const application = applicationOf(form, context)
      const requests = customerRequestsOf(company)
      const request = openRequest(company, user, nextCode(requests), application)
      requests.set(request.code, request)
      return ok({ Request_Code: request.code })
    },
  },

  'NewCustomer/UpdateNewCustomer': {
    actor: null,
    nested: SECTIONS,
    answer(form, context) {
      const { company, user } = context
      const application = applicationOf(form, context)
      const { code, day, approval, documents, readers } = requestFor(context, form.firm.RequestCode)
      if (approval.requester !== user) forbid()
      if (outcomeOf(approval) !== 'pending')
        refuse('The request has been decided, and can no longer be updated.')

      // What was approved so far was another request, so the chain begins again.
      const updated = openRequest(company, user, code, application)
      customerRequestsOf(company).set(code, {
        ...updated,
        day,
        documents: { ...documents, ...updated.documents },
        readers: new Map([...readers.keys()].map((reader) => [reader, 'outdated'])),
      })
      return ok({ Request_Code: code })
    },
  },

  'NewCustomer/SubmitApprovalForm': {
    actor: 'UserUID',
    answer(decision, context) {
      const { company, user } = context
      const request = requestFor(context, decision.RequestCode)
      // Or he would decide on entries that he hasn't seen, and put the earlier limits back. The update has also sent the
      // request back to its first approver, so it may not be this one's turn any more.
      if (request.readers.get(user) === 'outdated')
        refuse('The request has been updated since you opened it. Please look at it again.')
      stepToDecide(user, request.approval)
      if (Number(decision.Status) === APPROVAL.rejected) {
        reject(user, request.approval, company.today, decision.Reason)
        return ok('success')
      }
      if (Number(decision.Status) !== APPROVAL.approved) refuse('The decision is unknown.')

      const setsExposure = ['CVT', 'CVT_RS'].includes(user.role)
      request.limits = {
        turnover: rupees(decision.Projected_Annual_Turnover || '0', 'projected annual turnover'),
        credit: rupees(decision.Proposed_Max_Credit_Limit, 'proposed credit limit'),
        exposure: setsExposure
          ? rupees(decision.Exposure_Max_CrLimit, 'exposure credit limit')
          : request.limits.exposure,
      }
      if (approve(user, request.approval, company.today) === 'approved') admitCustomer(company, request)
      return ok('success')
    },
  },

  'NewCustomer/GetCustomerDocument': {
    actor: null,
    answer({ Request_Code, Document_Type }, context) {
      const { code, documents } = requestFor(context, Request_Code)
      const type = filedTypes(documents).find((filed) => filed === Document_Type) ?? notFound()
      const base64 = documents[type]!
      return ok({
        IMAGE: code.startsWith('ABCD') ? `0x${Buffer.from(base64, 'base64').toString('hex')}` : base64,
      })
    },
  },
}
