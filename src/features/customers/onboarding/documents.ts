import { hexToBase64, pictureAddress } from '@/core/files'
import type { RequestDocument } from '../contract'
import { GetCustomerDocument } from '../CustomerDao'

/** The document's picture, fetched once and then kept in its entry. Empty when the service has none. */
export async function pictureOf(Request_Code: string, document: RequestDocument) {
  if (document.data) return document.data
  const { IMAGE } = (await GetCustomerDocument({ Request_Code, Document_Type: document.description })) ?? {}
  if (!IMAGE) return ''
  const isHex = String(Request_Code).startsWith('ABCD')
  return (document.data = pictureAddress(isHex ? hexToBase64(IMAGE.replace('0x', '')) : IMAGE))
}
