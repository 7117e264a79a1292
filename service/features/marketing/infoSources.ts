/*
 * Numbers a fixed list of information sources from '1' in written order, and finds one by id or
 * exact name, or gives undefined.
 */
import type { InfoSource } from '@/features/marketing/contract'

export const INFO_SOURCES: InfoSource[] = [
  'Agriculture Department',
  'Distributor',
  'Farmer Survey',
  'Gram Panchayat',
  'Krishi Vigyan Kendra',
  'Retailer',
].map((Info_Source_Name, index) => ({ Info_Source_Id: String(index + 1), Info_Source_Name }))

export const infoSourceOf = (idOrName: string) =>
  INFO_SOURCES.find((source) => [source.Info_Source_Id, source.Info_Source_Name].includes(idOrName))
