import { alsoNamed, apiBaseUrl, apiUpload, record, textOrEmpty, type Read } from '@/core'
import { fileKind, type FileKind } from './attachments/rules'

/** An attachment of a form or record. */
export interface FileItem {
  /** The state of the file. 0: not uploaded. 1: stored. 2: stored, but its details haven't loaded yet. */
  type: 0 | 1 | 2
  /** The id of the stored file, or a temporary one. */
  id: string
  url?: string
  /** The file on the phone. It stays after the upload. */
  raw?: File
  fileType?: FileKind
  displayName?: string
  fileSize?: number
  thumbnailUrl?: string
}

/** The address of a stored file for pictures and players. */
export const mapFileIdToUrl = (fileId: string) =>
  `${apiBaseUrl}/api/admin/sys-file/fileRedirectUrl?id=${encodeURIComponent(fileId)}`

/**
 * Uploads all new files at once and returns the list with the stored files in their places.
 * Rejects if an upload fails. The next call sends only the missing files.
 */
export const uploadFileHelper = (entries: readonly (FileItem | string)[]): Promise<FileItem[]> =>
  Promise.all(entries.map(async entry => {
    if (typeof entry === 'string') return { type: 2, id: entry }
    return entry.type === 0 ? stored(entry) : entry
  }))

const readStoredFile = record({ fileId: textOrEmpty, original: alsoNamed(textOrEmpty, 'fileName') })
type StoredFile = Read<typeof readStoredFile>

async function stored({ raw, fileType }: FileItem): Promise<FileItem> {
  const file = await send(raw!, fileType)
  // Keeps the file on the phone, so that the picture needn't be downloaded.
  return { type: 1, id: file.fileId, url: mapFileIdToUrl(file.fileId), raw, fileType: fileKind(file.original), displayName: file.original }
}

/** Files that were uploaded or are being uploaded. */
const sent = new WeakMap<File, Promise<StoredFile>>()

function send(file: File, kind?: FileKind) {
  const type = kind === 'image' ? '10' : kind === 'video' ? '20' : '30'
  const reply = sent.get(file) ?? apiUpload({ url: 'admin/sys-file/upload', file, fields: { type } }, readStoredFile).then(withId)
  sent.set(file, reply)
  reply.catch(() => sent.delete(file))
  return reply
}

/** Throws if a response has no id, since the record would lose the file. */
function withId(file: StoredFile | undefined) {
  if (file?.fileId) return file
  throw new Error()
}
