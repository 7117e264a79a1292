// What the detail sends.
import { userData } from '@/core/user'
import type {
  BatchKey,
  LineBatch,
  LineDecision,
  LineKey,
  ReturnLine,
  ReturnSave,
  ReturnSubmit,
} from '../contract'
import { iptMarkingOf, toCustomerOf } from '../requestHead'
import type { ReturnPage } from './page'

export const lineKeyOf = (page: ReturnPage, { Material_Code, Invoice_Number }: ReturnLine): LineKey => ({
  Customer_Code: page.Customer_Code,
  Parent_Request_Code: page.Parent_Request_Code,
  Material_Code,
  Invoice_Number,
})

export const batchKeyOf = (page: ReturnPage, line: ReturnLine, batch: LineBatch): BatchKey => ({
  ...lineKeyOf(page, line),
  Batch_Number: batch.Batch_Number,
  Line_Item_Number: batch.Line_Item_Number,
  indexKey: String(line.BatchDetail.indexOf(batch)),
})

const ownRequestOf = ({ Parent_Request_Code, Customer_Code }: ReturnPage) => ({
  Employee_Code: userData.value.Employee_Code,
  Parent_Request_Code,
  Customer_Code,
})

const submittedLineOf = ({ Material_Code, Request_Code, Return_Reason, Return_Reason_Desc }: ReturnLine) => ({
  Material_Code,
  Request_Code,
  Return_Reason,
  Return_Reason_Desc,
})

export const saveOf = (page: ReturnPage): ReturnSave => ({
  ...ownRequestOf(page),
  ...iptMarkingOf(toCustomerOf(page)),
  InvoiceDetail: page.InvoiceDetail.map((line) => ({
    ...submittedLineOf(line),
    Invoice_Number: line.Invoice_Number,
    BatchDetail: line.BatchDetail.map((batch) => ({
      Line_Item_Number: batch.Line_Item_Number,
      Batch_Number: batch.Batch_Number,
      Batch_Expiry: batch.Batch_Expiry,
      Batch_Quantity: batch.Batch_Quantity,
      Return_Qty: batch.Return_Qty,
    })),
  })),
})

export const submitOf = (page: ReturnPage): ReturnSubmit => ({
  ...ownRequestOf(page),
  InvoiceDetail: page.InvoiceDetail.map(submittedLineOf),
})

export const decisionsOf = ({ InvoiceDetail, Parent_Request_Code, editing }: ReturnPage): LineDecision[] =>
  InvoiceDetail.map((line) => ({
    Employee_Code: userData.value.Employee_Code,
    Employee_Role: userData.value.Role,
    Overall_Status: line.Status,
    Parent_Request_Code,
    Reject_Reason: line.Reason_For_Reject,
    Request_Code: line.Request_Code,
    Return_Reason: editing ? line.Return_Reason : '',
    Return_Reason_Desc: editing ? line.Return_Reason_Desc : '',
    Type: editing ? 'UpdateApproval' : 'NormalApproval',
  }))
