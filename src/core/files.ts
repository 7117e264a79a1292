import { Handled, stopWith } from './failures'
import { untilGivenUp } from './feedback'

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
  /** Whether a picture must be one that can be shown. */
  checksPictures?: boolean
  maxBytes: number
  tooLarge: string
  /** A file that is turned down takes the earlier one with it. */
  emptiesSlot?: boolean
}

const UP_TO_10_MB = { maxBytes: 10 * 1024 * 1024, tooLarge: 'The file should be smaller than 10 MB.' }

const isPicture = ({ type }: File) => type.startsWith('image/')

const isPictureOrPdf = (file: File) => isPicture(file) || file.type === 'application/pdf'

/** By its name or address: phones often give these files no type. */
export const isOfficeFile = (name: string) => /\.(xlsx?|docx?)$/i.test(name)

export const fileRules = {
  picture: { accept: 'image/*', isRightType: isPicture, checksPictures: true, ...UP_TO_10_MB },
  pictureOrPdf: {
    accept: 'image/*,application/pdf',
    isRightType: isPictureOrPdf,
    checksPictures: true,
    ...UP_TO_10_MB,
  },
  document: {
    accept: 'image/*,application/pdf,.xls,.xlsx,.doc,.docx',
    isRightType: (file) => isPictureOrPdf(file) || isOfficeFile(file.name),
    checksPictures: true,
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

const NOT_DELIVERED = 'The phone has not delivered the file yet. This closes by itself when it does.'

/**
 * Blocks, so that no form is sent without a file that is still being read. One that breaks the rule or can't be read is
 * explained to the user, and stops the caller.
 */
export async function readAttachment(file: File, rule: FileRule): Promise<Attachment> {
  if (!rule.isRightType(file)) stopWith('Invalid File Format')
  if (file.size > rule.maxBytes) stopWith(rule.tooLarge)

  const Attachment = await untilGivenUp(
    (givenUp) => Promise.race([soundContentOf(file, rule), endOf(givenUp)]),
    NOT_DELIVERED,
    'Still Reading',
  )
  if (!Attachment) stopWith(`${file.name} could not be read. Please choose another file.`)
  return { Attachment, Extension: file.name }
}

/** Nothing where there is none. */
async function soundContentOf(file: File, { checksPictures }: FileRule) {
  // A photo that lives in a cloud album, or was deleted meanwhile, is offered by the chooser all the same.
  const content = await file.arrayBuffer().catch(() => new ArrayBuffer())
  const base64 = toBase64(new Uint8Array(content))
  return !checksPictures || !isPicture(file) || (await canBeShown(base64)) ? base64 : ''
}

const endOf = (givenUp: AbortSignal) =>
  new Promise<never>((_, reject) => {
    givenUp.onabort = () => reject(new Handled('The user waits no longer'))
  })

/** Browsers go by a picture's content, so the type named here fits every one. */
export const pictureAddress = (base64: string) => `data:image/png;base64,${base64}`

/**
 * Judged by what was read, since a file from the cloud can often be read only once, and in the way in which it is shown:
 * a bitmap takes far more memory, and of a panorama without an end mark there is none.
 */
const canBeShown = (base64: string) =>
  new Promise<boolean>((resolve) => {
    const image = new Image()
    image.onload = () => resolve(true)
    image.onerror = () => resolve(false)
    image.src = pictureAddress(base64)
  })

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
