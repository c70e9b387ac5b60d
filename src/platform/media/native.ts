import { files, openedFolder } from '../files'
import { wholeAddress } from '../http'
import { openLink } from '../phone'
import { askPhone, syscall } from '../support'
import { readFile } from './files'

/**
 * The functions below use the camera, album, picture editor and video player of the phone shell. If the user cancels,
 * they return nothing instead of failing.
 */

type Media = 'photo' | 'image' | 'video' | 'all'
interface Reply { path?: string, thumbnailPath?: string, fileName?: string, type?: string }

export interface Capture { file: File, poster?: string }

export async function captureWithNativeCamera(options: { maxDuration: number, captureMode: Media, enableEdit: boolean }) {
  return toCaptures([await ask<Reply>(700, options)])
}

export async function pickWithNativeAlbum(options: { maxCount: number, mediaType: Media, enableOriginal: boolean, enableEdit: boolean }) {
  return toCaptures(await ask<Reply[]>(701, options) ?? [])
}

/** Opens a picture in the phone shell's editor. Returns the edited picture, or undefined if the user changed nothing. */
export async function editWithNativeImageEditor(picture: Blob): Promise<Blob | undefined> {
  const path = '_doc/edited-picture.jpg'
  await files.write(path, picture)
  try {
    // Some editors save the picture in place, so it is read before its file is removed.
    const [capture] = await toCaptures([await ask<Reply>(702, { path })])
    return capture && new File([await capture.file.arrayBuffer()], capture.file.name, { type: capture.file.type })
  } finally {
    await files.remove(path)
  }
}

export async function playWithNativeVideoPlayer({ url, poster = '', title = '' }: { url: string, poster?: string, title?: string }) {
  await ask(703, { url: await toShellAddress(url), poster: poster && await toShellAddress(poster), title, muted: false, loop: true })
}

/** Opens a stored document in the phone's viewer. If the phone shell refuses it, the browser opens the document. */
export async function openDocument(address: string, name = '') {
  try {
    await syscall(588, await toShellAddress(address), name)
  } catch (error) {
    console.warn('[media] The phone\'s own viewer failed', error)
    openLink(address)
  }
}

/**
 * Returns an address that the phone shell can open, too: it knows neither the host of the page nor its object URLs.
 * A file that only the page holds is copied to the shell's folder, where it replaces the one opened before.
 */
async function toShellAddress(address: string) {
  if (!/^(blob|data):/.test(address)) return wholeAddress(address).href
  const content = await readFile(address)
  const path = `${openedFolder}/${content.type.replace('/', '.')}`
  await files.write(path, content)
  return path
}

/** Sends a call whose reply is a record, a list, or one of them in JSON. Some phone shells write "" or "ok" for nothing. */
async function ask<T>(call: number, options: object): Promise<T | undefined> {
  const reply = await askPhone<T | string>(call, options)
  if (typeof reply !== 'string') return reply
  return /^\s*[[{]/.test(reply) ? JSON.parse(reply) as T : undefined
}

const toCaptures = (replies: (Reply | undefined)[]): Promise<Capture[]> =>
  Promise.all(replies.flatMap(reply => reply?.path ? toCapture(reply.path, reply) : []))

const mimeTypes: Partial<Record<string, string>> = { image: 'image/jpeg', video: 'video/mp4' }

async function toCapture(path: string, { fileName, thumbnailPath, type = '' }: Reply): Promise<Capture> {
  const content = await files.read(path)
  if (!content) throw new Error(`The phone has no file ${path}`)
  const name = fileName || path.slice(path.lastIndexOf('/') + 1)
  // Some phone shells read every file as "application/octet-stream".
  const file = new File([content], name, { type: content.type.startsWith(type) ? content.type : mimeTypes[type] })
  return { file, poster: thumbnailPath && await files.addressOf(thumbnailPath) }
}
