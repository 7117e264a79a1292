import { serviceClient } from '@/core/service'
import type { RetailerService } from './contract'

const { read } = serviceClient<RetailerService>()

/** Those of one marketing territory. */
export const GetRetailer = async (Territory_Code: string) =>
  (await read('Retailer/GetRetailer', { Territory_Code }, { Retailer: 'rows' })).Data.Retailer
