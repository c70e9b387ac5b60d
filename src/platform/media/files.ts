/** A file on the phone: picked, captured or drawn, and not sent yet. */
export interface LocalFile {
  path: string
  name: string
  /** Its MIME type, where the phone tells it. */
  type?: string
  size?: number
  /** The bytes, where the page holds them already. */
  content?: Blob
}

export const toLocalFile = (content: Blob, name: string): LocalFile =>
  ({ path: URL.createObjectURL(content), name, type: content.type, size: content.size, content })

/** Gives back the memory of a file that nobody shows any more. */
export function releaseFile(path: string) {
  if (path.startsWith('blob:')) URL.revokeObjectURL(path)
}

/** The bytes behind an address: on the phone, or on a server that lets us read them. */
export async function readFile(path: string) {
  const reply = await fetch(path)
  if (!reply.ok) throw new Error(`${path} answered ${reply.status}`)
  return reply.blob()
}
