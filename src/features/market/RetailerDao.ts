import { emptyDocument } from '@/core/documents'
import { showAlert } from '@/core/feedback'
import { errorMessage, serviceClient, type Draft } from '@/core/service'
import type { AddRetailer, RetailerDetail, RetailerService } from './retailers/contract'

const { read, write, create } = serviceClient<RetailerService>()

export async function findAll(Territory_Code: string, Customer_Code: string, mobile?: string) {
  const request = { Territory_Code, Customer_Code, ...(mobile !== undefined && { Retailer_Mobile: mobile }) }
  return (await read('Retailer/SearchRetailer', request, { Retailer: 'rows' })).Data.Retailer
}

/** Those of one marketing territory. */
export const GetRetailer = async (Territory_Code: string) =>
  (await read('Retailer/GetRetailer', { Territory_Code }, { Retailer: 'rows' })).Data.Retailer

export async function findById(Retailer_Id: string) {
  const lists = { VillageDetails: 'rows?', MajorCropDetails: 'rows?', CompitetorDetails: 'rows?' } as const
  return (await read('Retailer/GetRetailerDetail', { Retailer_Id }, lists)).Data
}

export const createRetailer = (AddRetailer: AddRetailer, draft: Draft) =>
  create('Retailer/AddRetailer', { AddRetailer, document: emptyDocument() }, draft, {
    onRefusal: ({ Code, Data }) =>
      Code === 301 ? showAlert('Retailer allready exists!') : errorMessage(Code, Data),
  })

export const updateRetailer = (RetailerDetail: RetailerDetail) =>
  write(
    'Retailer/UpdateRetailer',
    { RetailerDetail, document: emptyDocument() },
    { onRefusal: () => showAlert('Error on page') },
  )
