// Files that a request came with, and that its readers fetch by their address.
import { extname } from 'node:path'
import type { Attachment } from '@/core/files'
import type { Company, Employee } from '../company'
import { featureState } from './handler'

interface StoredFile {
  name: string
  content: Buffer
  mayRead(user: Employee): boolean
}

const filesOf = featureState(() => new Map<string, StoredFile>())

/** Gives the file with its address, which starts from the service's own, in place of its content. */
export function storeFile(company: Company, file: Attachment, mayRead: StoredFile['mayRead']): Attachment {
  const files = filesOf(company)
  const id = String(files.size + 1)
  files.set(id, { name: file.Extension, content: Buffer.from(file.Attachment, 'base64'), mayRead })
  return { Attachment: `files/${id}/${encodeURIComponent(file.Extension)}`, Extension: file.Extension }
}

/** Whatever else a user has sent is only ever downloaded, so that no page of his runs under our origin. */
const SHOWN_TYPES = ['.pdf', '.png', '.jpg', '.jpeg', '.gif', '.webp']

/** Nothing for a file that isn't there, or not for this user. */
export function readFile(company: Company, user: Employee, id: string) {
  const file = filesOf(company).get(id)
  if (!file?.mayRead(user)) return undefined
  const extension = extname(file.name).toLowerCase()
  return { content: file.content, type: SHOWN_TYPES.includes(extension) ? extension : '.bin' }
}
