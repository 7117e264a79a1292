import type { ServiceReply } from '@/core/service'

export interface RetailerChoice {
  Retailer_Id: string
  Retailer_Name: string
  /** The distributor that he buys from; empty or 0 when there is none. */
  Customer_Code: string | number | null
}

export interface RetailerService {
  'Retailer/GetRetailer': {
    kind: 'read'
    request: { Territory_Code: string }
    reply: ServiceReply<{ Retailer: RetailerChoice[] }>
  }
}
