import { releaseAddress, showFile, type Capture } from '@/platform/media'
import type { FileItem } from '../upload'
import { fileKind, nameWithEnding, type FileKind } from './rules'

let lastId = 999

/** A file of the phone as an attachment that isn't sent yet. */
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

/** Where the page loads it from. What the phone has needs no network. */
export function addressOf({ url = '', raw }: FileItem) {
  if (!raw) return url
  const address = addresses.get(raw) ?? showFile(raw)
  addresses.set(raw, address)
  return address
}

/** Its picture would fill the phone's memory in the end. Whoever shows it once more gets a new address. */
export function release({ raw }: FileItem) {
  const address = raw && addresses.get(raw)
  if (!address) return
  releaseAddress(address)
  addresses.delete(raw)
}

/** An edited picture under the name of the one that it replaces. */
export function toEditedItem(picture: Blob, name = 'edited') {
  return toLocalItem({ file: new File([picture], name.replace(/(\.\w+)?$/, '.jpg'), { type: picture.type }) })
}

export function kindOf({ type, name }: File): FileKind {
  const [family] = type.split('/')
  return family === 'image' || family === 'video' ? family : fileKind(name)
}
