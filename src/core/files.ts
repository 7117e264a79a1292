import { stopWith } from './failures'

/** A file as requests carry it. */
export interface Attachment {
  /** Its content as base64. */
  Attachment: string
  /** Its whole name. */
  Extension: string
}

/** Which files a picker takes. */
export interface FileRule {
  /** What the phone's chooser offers. The user can get round it, so `isRightType` has the last word. */
  accept: string
  isRightType(file: File): boolean
  /** Whether a file of the right type holds what it claims to. */
  isIntact?(file: File): Promise<boolean>
  maxBytes: number
  tooLarge: string
  /** A file that is turned down takes the earlier one with it. */
  emptiesSlot?: boolean
}

const UP_TO_10_MB = { maxBytes: 10 * 1024 * 1024, tooLarge: 'The file should be smaller than 10 MB.' }

async function decodes(picture: File) {
  const bitmap = await createImageBitmap(picture).catch(() => undefined)
  bitmap?.close()
  return !!bitmap
}

const isPicture = ({ type }: File) => type.startsWith('image/')

const isPictureOrPdf = (file: File) => isPicture(file) || file.type === 'application/pdf'
const decodesIfPicture = async (file: File) => !isPicture(file) || decodes(file)

/** By its name or address: phones often give these files no type. */
export const isOfficeFile = (name: string) => /\.(xlsx?|docx?)$/i.test(name)

export const fileRules = {
  picture: { accept: 'image/*', isRightType: isPicture, isIntact: decodes, ...UP_TO_10_MB },
  pictureOrPdf: {
    accept: 'image/*,application/pdf',
    isRightType: isPictureOrPdf,
    isIntact: decodesIfPicture,
    ...UP_TO_10_MB,
  },
  document: {
    accept: 'image/*,application/pdf,.xls,.xlsx,.doc,.docx',
    isRightType: (file) => isPictureOrPdf(file) || isOfficeFile(file.name),
    isIntact: decodesIfPicture,
    ...UP_TO_10_MB,
  },
  sheet: { accept: '.xlsx,.xls', isRightType: ({ name }) => /\.xlsx?$/i.test(name), ...UP_TO_10_MB },
  any: { accept: '', isRightType: () => true, ...UP_TO_10_MB },
  audio: {
    accept: 'audio/*',
    isRightType: ({ type }) => type.includes('audio'),
    maxBytes: 1_600_000,
    tooLarge: 'Image size should be less than 1 mb',
    emptiesSlot: true,
  },
} satisfies Record<string, FileRule>

/** A file that breaks the rule or can't be read is explained to the user, and stops the caller. */
export async function readAttachment(file: File, rule: FileRule): Promise<Attachment> {
  if (!rule.isRightType(file)) stopWith('Invalid File Format')
  if (file.size > rule.maxBytes) stopWith(rule.tooLarge)

  // A photo that lives in a cloud album, or was deleted meanwhile, is offered by the chooser all the same.
  const content = await file.arrayBuffer().catch(() => undefined)
  if (!content?.byteLength || (await rule.isIntact?.(file)) === false)
    stopWith(`${file.name} could not be read. Please choose another file.`)
  return { Attachment: toBase64(new Uint8Array(content)), Extension: file.name }
}

/** Browsers go by a picture's content, so the type named here fits every one. */
export const pictureAddress = (base64: string) => `data:image/png;base64,${base64}`

// A photo has more bytes than one call can take as arguments.
const CHUNK = 0x8000

function toBase64(bytes: Uint8Array) {
  let text = ''
  for (let start = 0; start < bytes.length; start += CHUNK)
    text += Reflect.apply(String.fromCharCode, null, bytes.subarray(start, start + CHUNK))
  return btoa(text)
}

export function bytesOf(base64: string) {
  const text = atob(base64)
  const bytes = new Uint8Array(text.length)
  for (let index = 0; index < text.length; index++) bytes[index] = text.charCodeAt(index)
  return bytes
}

/** Nothing calls it at present. */
export function base64ToHex(base64: string) {
  const digits = new TextEncoder().encode('0123456789abcdef')
  const bytes = bytesOf(base64)
  const hex = new Uint8Array(bytes.length * 2)
  bytes.forEach((byte, index) => {
    hex[index * 2] = digits[byte >> 4]!
    hex[index * 2 + 1] = digits[byte & 15]!
  })
  return new TextDecoder().decode(hex)
}

export function hexToBase64(hex: string) {
  const digits = hex.replace(/\s/g, '')
  const bytes = new Uint8Array(digits.length >> 1)
  return toBase64(bytes.map((_, index) => parseInt(digits.slice(index * 2, index * 2 + 2), 16)))
}
