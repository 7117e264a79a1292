import { bytesOf, isOfficeFile, pictureAddress, type Attachment } from '@/core/files'
import { saveFile } from '@/device/files'
import { openDialog } from '../dialogs/dialogs'
import { checkedAddress, downloadStored, isOfService, openStored, saveAddress } from './addresses'
import PictureViewer from './PictureViewer.vue'

/** `data` is an address or a data URL. */
export const showPicture = (data: string, title = 'Image') => openDialog(PictureViewer, { data, title })

/** A file that is no picture, such as a PDF, is offered for download. */
export const showAttachment = ({ Attachment, Extension }: Attachment) =>
  openDialog(PictureViewer, {
    data: pictureAddress(Attachment),
    title: Extension,
    // Without its own type, so that a page with a script in it never opens under our origin.
    save: () => saveFile(Extension, bytesOf(Attachment), 'application/octet-stream'),
  })

const withoutQuery = (address: string | null) => address?.replace(/[?#].*/, '')

/** By the name or the address, of which only the end counts: "order.pdf.html" is a page. */
const endsOn =
  (ending: RegExp) =>
  ({ Attachment, Extension }: Attachment) =>
    [Extension, Attachment, withoutQuery(Attachment)].some((text) => ending.test(text ?? ''))

export const isPdf = endsOn(/\.pdf$/i)
/** An SVG can hold a script. */
const isPlainPicture = endsOn(/\.(png|jpe?g|gif|webp)$/i)

/** A service may keep only the ending of a file's name. The address then tells the rest. */
export function storedNameOf({ Attachment, Extension }: Attachment) {
  if (Extension && !Extension.startsWith('.')) return Extension
  const name = (withoutQuery(Attachment) ?? '').split('/').at(-1)!.replaceAll('%20', ' ')
  return name.includes('.') ? name : `Attachment${Extension ?? ''}`
}

/** For a file whose `Attachment` is its address: an office file is saved, a PDF opened, anything else shown. */
export function showStoredFile(file: Attachment) {
  if (isOfficeFile(file.Attachment)) return saveAddress(file.Attachment)
  if (isPdf(file)) return openStored(file.Attachment)
  return openDialog(PictureViewer, {
    data: checkedAddress(file.Attachment),
    title: 'Image',
    save: () => downloadStoredFile(file),
  })
}

/** A page of another user's would run under the service's origin, and could decide in the name of whoever opens it. */
export const downloadStoredFile = (file: Attachment) =>
  isPdf(file) || isPlainPicture(file) || !isOfService(checkedAddress(file.Attachment))
    ? downloadStored(file.Attachment)
    : saveAddress(file.Attachment)
