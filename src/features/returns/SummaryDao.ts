import { byCategoryName, type SummaryType } from '@/core/categories'
import { bringIntoShape } from '@/core/replyShape'
import { serviceClient, type CallOptions, type Draft, alsoSaying } from '@/core/service'
import { textOr } from '@/core/text'
import { userData } from '@/core/user'
import { nameCustomers } from '@/features/customers/CustomerDao'
import { nameMaterials } from '@/filters/productNames'
import type {
  BatchKey,
  BatchSave,
  Blocks,
  InfoRequest,
  InvoiceRequest,
  InvoiceRow,
  LineKey,
  LineDecision,
  ReceiveStatus,
  ReturnRecord,
  RequestKey,
  ReturnSave,
  ReturnSubmit,
  SalesReturnService,
} from './contract'

const { read, write, create } = serviceClient<SalesReturnService>()

const actor = () => ({ Employee_Code: userData.value.Employee_Code, Employee_Role: userData.value.Role })

/** A refusal shows its code's message, and then this one. */
const failingWith = (text: string): CallOptions => ({
  onRefusal: alsoSaying(text),
})

/** What the service has to say about a write that succeeded. */
const textOf = async (sending: Promise<{ Data: unknown }>) => {
  const { Data } = await sending
  return textOr(Data, 'The service has accepted it.')
}

const areBlocks = (blocks: Blocks | null) =>
  Object.values(blocks ?? {}).every((Data) =>
    bringIntoShape<Blocks[string]>({ Data }, { BlockDetail: 'rows?' }),
  )

export async function getSummary(Type: SummaryType, IsFromIPT: 0 | 1 = 0) {
  const { Data } = await read(
    'SalesReturn/RequestSummary',
    { ...actor(), Type, IsFromIPT },
    ['rows', { CategoryDetail: ['record?', {}] }],
    { isSound: ({ Data }) => Data.every(({ CategoryDetail }) => areBlocks(CategoryDetail)) },
  )
  const blocks = Data.flatMap(({ CategoryDetail }) => Object.values(CategoryDetail ?? {}))
  await nameCustomers(blocks.flatMap(({ BlockDetail }) => BlockDetail))
  return byCategoryName<Blocks | null>(Data)
}

/** For a reply that leaves out the names of what was asked for by its codes. */
async function withNames<Reply extends { Customer_Name?: string | null; Material_Name?: string | null }>(
  { Customer_Code, Material_Code }: Partial<LineKey>,
  reply: Reply,
) {
  const named = { Customer_Code, Material_Code, ...reply }
  await Promise.all([nameCustomers([named]), nameMaterials([named])])
  return named
}

const INVOICES = { Invoice_List: 'rows' } as const
const NO_INVOICES = failingWith('Error getting Invoice List. Please contact support')
const NO_REJECTED_INVOICES = failingWith('Error getting Rejected Invoice List. Please contact support')

export const ViewPlannedInvoice = async (request: RequestKey) =>
  withNames(request, (await read('SalesReturn/ViewPlannedInvoice', request, INVOICES, NO_INVOICES)).Data)

export const ViewRejectedInvoice = async (request: RequestKey) =>
  withNames(
    request,
    (await read('SalesReturn/ViewRejectInvoice', request, INVOICES, NO_REJECTED_INVOICES)).Data,
  )

export async function getInvoiceList(Customer_Code: string) {
  const { Data } = await read(
    'SalesReturn/InvoiceList',
    { Customer_Code },
    {},
    {
      ...NO_INVOICES,
      isSound: ({ Data }) => bringIntoShape<InvoiceRow[]>({ Data: Data.Invoice_List }, 'rows?'),
    },
  )
  return Data
}

const RETURN = {
  ReasonDescription: 'rows?',
  InvoiceDetail: ['rows', { BatchDetail: 'rows?', Approval_Heirarchy: 'rows?' }],
} as const
const NO_RETURN = failingWith('Error getting Invoice Batch Detail. Please contact support')

async function named(record: ReturnRecord) {
  await Promise.all([nameMaterials(record.InvoiceDetail), nameCustomers([record])])
  return record
}

export const getReturnDetail = async (request: RequestKey, Block_Type: string) =>
  named((await read('SalesReturn/InvoiceBatchDetail', { ...request, Block_Type }, RETURN, NO_RETURN)).Data)

export async function getApprovalDetail(key: RequestKey, Block_Type: string) {
  const request = { ...key, Block_Type, Employee_Code: userData.value.Employee_Code }
  return named((await read('SalesReturn/ViewApproval', request, RETURN, NO_RETURN)).Data)
}

export async function getInfoDetail(request: InfoRequest) {
  const options = failingWith('Error getting Sales Detail. Please contact support')
  return withNames(
    request,
    (await read('SalesReturn/ViewSalesDetail', request, { Trend: 'rows?' }, options)).Data,
  )
}

export async function getBatchDetail(batch: BatchKey) {
  const shape = { BatchCondition: ['rows', { attachArray: 'rows?' }] } as const
  return withNames(batch, (await read('SalesReturn/GetBatchData', batch, shape)).Data)
}

export const getExcelDownloadLink = async () =>
  (await read('SalesReturn/GetSRDownloadExcel', actor(), 'text')).Data

export const updateReceiveStatus = (status: ReceiveStatus) =>
  textOf(
    write(
      'SalesReturn/MaterialReceivedStatus',
      status,
      failingWith('Error Updating Material Receive Status. Please contact support'),
    ),
  )

export const deleteInvoiceBatches = (batches: BatchKey[]) =>
  textOf(
    write(
      'SalesReturn/DeleteBatch',
      { Data: batches },
      failingWith('Error deleting selected batch(es). Please contact support'),
    ),
  )

export const saveBatchData = (batch: BatchSave) => textOf(write('SalesReturn/SaveBatch', batch))

export const saveReturnRequest = (request: ReturnSave) =>
  textOf(
    write(
      'SalesReturn/SaveReturnRequest',
      { Data: [request] },
      failingWith('Error saving Return Data. Please Contact Support'),
    ),
  )

export const submitReturnRequest = (request: ReturnSubmit) =>
  textOf(
    write(
      'SalesReturn/SubmitReturnRequest',
      { Data: [request] },
      failingWith('Error Submitting Return Request. Please contact Support'),
    ),
  )

export const submitApproval = (decisions: LineDecision[]) =>
  textOf(
    write(
      'SalesReturn/SubmitApproval',
      { Data: decisions },
      failingWith('Error Submitting Approval Request. Please contact Support'),
    ),
  )

export const saveInvoiceRequest = (request: InvoiceRequest, draft: Draft) =>
  textOf(
    create(
      'SalesReturn/SaveInvoiceRequest',
      request,
      draft,
      failingWith('Error saving return request. Please contact support'),
    ),
  )
