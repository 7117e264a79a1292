import type { Attachment } from '@/core/files'
import type { FileCategory, FileSlot, FileSlots } from '../contract'

export const CATEGORY_NAMES: Record<FileCategory, string> = {
  Security_Cheques: 'Security Cheques',
  Financials: 'Financials',
  Personal_Guarantee: 'Personal Guarantee',
  Customer_History: 'Customer History',
  Others: 'Others',
}

export const FILE_CATEGORIES = Object.keys(CATEGORY_NAMES) as FileCategory[]

/** Of several files of one category, the first counts. */
export function slotsOf(entries: FileSlots[] | null | undefined): FileSlots {
  const firstOf = (category: FileCategory) => entries?.find((entry) => entry[category])?.[category]
  return Object.fromEntries(FILE_CATEGORIES.filter(firstOf).map((category) => [category, firstOf(category)]))
}

/** A stored file has its address in the place of its content. */
export function fileIn(slot: FileSlot | null | undefined) {
  const Attachment = slot?.Attachment ?? slot?.Image_Path
  return Attachment ? { Attachment, Extension: slot?.Extension ?? '' } : undefined
}

export const slotOf = (type: FileCategory, file: Attachment | undefined): FileSlot =>
  file
    ? { ...file, Name: file.Extension, label: Date.now(), visible: true, type, deleteEnabled: true }
    : { deleteEnabled: false }

export const storedFilesOf = (slots: FileSlots) =>
  FILE_CATEGORIES.flatMap((category) => {
    const file = fileIn(slots[category])
    return file ? { ...file, Extension: `${CATEGORY_NAMES[category]}: ${file.Extension}` } : []
  })
