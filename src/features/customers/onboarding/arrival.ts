import type { StateRow } from '@/filters/contract'
import type { DuplicateCheck, RequestDetails } from '../contract'
import { followFirmPan } from './formRules'
import type { Line } from './lines'
import { DOCUMENT_TYPES, draftOf, type RequestDraft } from './request'

export function draftOfCheck(line: Line, check: DuplicateCheck, states: StateRow[]): RequestDraft {
  const state = states.find(({ GST_S_Id }) => GST_S_Id && GST_S_Id === check.GST_S_Id)?.S_Id
  const draft = draftOf({
    firm: {
      name: check.Name,
      city: check.City,
      pincode: check.PinCode,
      state,
      isDuplicate: check.isDuplicate,
    },
    excise: { gstNo: check.GstNo, firmPanNo: check.PanNo },
  })
  followFirmPan(line, draft)
  return draft
}

export const draftOfCopy = ({ Request }: RequestDetails): RequestDraft => ({
  ...draftOf({ ...Request, firm: { ...Request?.firm, RequestCode: null } }),
  isErrorRejected: true,
})

export const draftOfUpdate = ({ Request, Request_Code, imageList }: RequestDetails): RequestDraft => ({
  ...draftOf({ ...Request, firm: { ...Request?.firm, RequestCode: Request_Code } }),
  storedDocuments: DOCUMENT_TYPES.filter((type) => imageList.some(({ description }) => description === type)),
})
