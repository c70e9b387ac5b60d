import { releaseAddress, showFile, type Capture } from '@/platform/media'
import type { FileItem } from '../upload'
import { fileKind, nameWithEnding, type FileKind } from './rules'

let lastId = 999

/** Turns a file on the phone into an attachment that isn't uploaded yet. */
export function toLocalItem({ file, poster }: Capture): FileItem {
  const name = nameWithEnding(file)
  return {
    type: 0,
    id: `nk_${++lastId}`,
    raw: name === file.name ? file : new File([file], name, { type: file.type }),
    fileType: kindOf(file),
    displayName: name,
    fileSize: file.size,
    thumbnailUrl: poster,
  }
}

const addresses = new WeakMap<File, string>()

/** The address from which the page loads the file. Files on the phone need no network. */
export function addressOf({ url = '', raw }: FileItem) {
  if (!raw) return url
  const address = addresses.get(raw) ?? showFile(raw)
  addresses.set(raw, address)
  return address
}

/** Frees the memory of a file's object URL. `addressOf` creates a new one if needed. */
export function release({ raw }: FileItem) {
  const address = raw && addresses.get(raw)
  if (!address) return
  releaseAddress(address)
  addresses.delete(raw)
}

/** Turns an edited picture into an attachment with the name of the original. */
export function toEditedItem(picture: Blob, name = 'edited') {
  return toLocalItem({ file: new File([picture], name.replace(/(\.\w+)?$/, '.jpg'), { type: picture.type }) })
}

export function kindOf({ type, name }: File): FileKind {
  const [family] = type.split('/')
  return family === 'image' || family === 'video' ? family : fileKind(name)
}
