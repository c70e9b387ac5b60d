import { apiBaseUrl, apiUpload } from '@/core'
import { fileKind, type FileKind } from './attachments/rules'

/** One attachment of a form or a record. */
export interface FileItem {
  /** 0 still on the phone, 1 stored, 2 stored but not looked up yet. */
  type: 0 | 1 | 2
  /** Of the stored file; a file on the phone has one of its own. */
  id: string
  url?: string
  /** As the phone has it, also once it is stored. */
  raw?: File
  fileType?: FileKind
  displayName?: string
  fileSize?: number
  thumbnailUrl?: string
}

/** The address from which pictures and players load a stored file. */
export const mapFileIdToUrl = (fileId: string) =>
  `${apiBaseUrl}/api/admin/sys-file/fileRedirectUrl?id=${encodeURIComponent(fileId)}`

/**
 * Stores what is still on the phone, all at once, and gives the list with the stored files in their places.
 * Rejects when one can't be sent; the next try sends only those that haven't arrived.
 */
export const uploadFileHelper = (entries: readonly (FileItem | string)[]): Promise<FileItem[]> =>
  Promise.all(entries.map(async entry => {
    if (typeof entry === 'string') return { type: 2, id: entry }
    return entry.type === 0 ? stored(entry) : entry
  }))

interface StoredFile {
  fileId: string
  original: string
  fileName: string
}

async function stored({ raw, fileType }: FileItem): Promise<FileItem> {
  const file = await send(raw!, fileType)
  const displayName = file.original || file.fileName
  // the phone has the picture already: no need to load it from the back end
  return { type: 1, id: file.fileId, url: mapFileIdToUrl(file.fileId), raw, fileType: fileKind(displayName), displayName }
}

/** Files that have arrived, or are on their way. */
const sent = new WeakMap<File, Promise<StoredFile>>()

function send(file: File, kind?: FileKind) {
  const type = kind === 'image' ? '10' : kind === 'video' ? '20' : '30'
  const reply = sent.get(file) ?? apiUpload<StoredFile | null>({ url: 'admin/sys-file/upload', file, fields: { type } }).then(withId)
  sent.set(file, reply)
  reply.catch(() => sent.delete(file))
  return reply
}

/** Without one the record would lose the file. */
function withId(file: StoredFile | null) {
  if (file?.fileId) return file
  throw new Error()
}
