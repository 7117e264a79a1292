import { bytesOf, pictureAddress, type Attachment } from '@/core/files'
import { saveFile } from '@/device/files'
import { openDialog } from '../dialogs/dialogs'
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
