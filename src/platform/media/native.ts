import { syscall } from '../support'
import type { LocalFile } from './files'

/** The camera, album, editor and player of the phone shell. A user who closes one of them gets nothing, and no error. */

export interface Capture extends LocalFile { kind: 'image' | 'video'; poster?: string }

type Media = 'photo' | 'image' | 'video' | 'all'
interface Reply { path?: string; thumbnailPath?: string; type: Capture['kind']; fileName?: string; size?: number }

export async function captureWithNativeCamera(options: { maxDuration: number; captureMode: Media; enableEdit: boolean }) {
  return toCaptures([await ask<Reply>(700, options)])[0]
}

export async function pickWithNativeAlbum(options: { maxCount: number; mediaType: Media; enableOriginal: boolean; enableEdit: boolean }) {
  return toCaptures(await ask<Reply[]>(701, options) ?? [])
}

export async function editWithNativeImageEditor(path: string) {
  const edited = await ask<Reply>(702, { path })
  return edited?.path && normalizeNativePath(edited.path)
}

export async function playWithNativeVideoPlayer(video: { url: string; poster?: string; title?: string }) {
  await ask(703, { poster: '', title: '', ...video, muted: false, loop: true })
}

async function ask<T>(call: number, options: object): Promise<T | undefined> {
  try {
    const reply = await syscall<T | string>(call, options)
    return typeof reply === 'string' ? JSON.parse(reply) as T : reply
  } catch (error) {
    if (/cancel/i.test((error as Error).message)) return undefined
    throw error
  }
}

const toCaptures = (replies: (Reply | undefined)[]): Capture[] => replies.flatMap(reply => {
  if (!reply?.path) return []
  const path = normalizeNativePath(reply.path)
  return {
    path,
    name: reply.fileName || path.slice(path.lastIndexOf('/') + 1),
    size: reply.size,
    kind: reply.type,
    poster: reply.thumbnailPath && normalizeNativePath(reply.thumbnailPath),
  }
})

/** Absolute paths become addresses; addresses and the shell's own folders (`_doc/…`) stay as they are. */
const normalizeNativePath = (path: string) => path.startsWith('/') ? `file://${path}` : path
