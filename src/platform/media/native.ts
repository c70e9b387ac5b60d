import { files } from '../files'
import { askPhone } from '../support'

/**
 * The functions below use the camera, album, picture editor and video player of the phone shell. If the user cancels,
 * they return nothing instead of failing.
 */

type Media = 'photo' | 'image' | 'video' | 'all'
interface Reply { path?: string, thumbnailPath?: string, fileName?: string }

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
  const [capture] = await toCaptures([await ask<Reply>(702, { path }).finally(() => files.remove(path))])
  return capture?.file
}

export async function playWithNativeVideoPlayer(video: { url: string, poster?: string, title?: string }) {
  await ask(703, { poster: '', title: '', ...video, muted: false, loop: true })
}

async function ask<T>(call: number, options: object): Promise<T | undefined> {
  const reply = await askPhone<T | string>(call, options)
  return typeof reply === 'string' ? JSON.parse(reply) as T : reply
}

const toCaptures = (replies: (Reply | undefined)[]): Promise<Capture[]> =>
  Promise.all(replies.flatMap(reply => reply?.path ? toCapture(reply.path, reply) : []))

async function toCapture(path: string, { fileName, thumbnailPath }: Reply): Promise<Capture> {
  const content = await files.read(path)
  if (!content) throw new Error(`The phone has no file ${path}`)
  const name = fileName || path.slice(path.lastIndexOf('/') + 1)
  return { file: new File([content], name, { type: content.type }), poster: thumbnailPath && await files.addressOf(thumbnailPath) }
}
