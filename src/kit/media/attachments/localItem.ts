import { showFile, type Capture } from '@/platform/media'
import type { FileItem } from '../../data/upload'
import { fileKind, type FileKind } from './rules'

let lastId = 999

/** A file of the phone as an attachment that isn't sent yet. */
export const toLocalItem = ({ file, poster }: Capture): FileItem => ({
  type: 0,
  id: `nk_${++lastId}`,
  previewUrl: showFile(file),
  raw: file,
  fileType: kindOf(file),
  displayName: file.name,
  fileSize: file.size,
  thumbnailUrl: poster,
})

/** Where the page loads it from. */
export const addressOf = ({ url = '', previewUrl }: FileItem) => previewUrl ?? url

/** An edited picture under the name of the one that it replaces. */
export function toEditedItem(picture: Blob, name = 'edited') {
  return toLocalItem({ file: new File([picture], name.replace(/(\.\w+)?$/, '.jpg'), { type: picture.type }) })
}

export function kindOf({ type, name }: File): FileKind {
  const [family] = type.split('/')
  return family === 'image' || family === 'video' ? family : fileKind(name)
}
