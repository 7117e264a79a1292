import { bytesOf, isOfficeFile, pictureAddress, type Attachment } from '@/core/files'
import { contains } from '@/core/text'
import { saveFile } from '@/device/files'
import { openDialog } from '../dialogs/dialogs'
import { checkedAddress, openStored, saveAddress } from './addresses'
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

export const isPdf = ({ Attachment, Extension }: Attachment) => contains(`${Attachment} ${Extension}`, '.pdf')

/** A service may keep only the ending of a file's name. The address then tells the rest. */
export function storedNameOf({ Attachment, Extension }: Attachment) {
  if (Extension && !Extension.startsWith('.')) return Extension
  const name = String(Attachment ?? '')
    .replace(/[?#].*/, '')
    .split('/')
    .at(-1)!
    .replaceAll('%20', ' ')
  return name.includes('.') ? name : `Attachment${Extension ?? ''}`
}

/** For a file whose `Attachment` is its address: an office file is saved, a PDF opened, anything else shown. */
export function showStoredFile(file: Attachment) {
  if (isOfficeFile(file.Attachment)) return saveAddress(file.Attachment)
  return isPdf(file) ? openStored(file.Attachment) : showPicture(checkedAddress(file.Attachment))
}
