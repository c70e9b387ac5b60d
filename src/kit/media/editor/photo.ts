import { showFile, readFile } from '@/platform/media'
import type { Size } from '../shapes'

/** A picture that has loaded. */
export interface Photo extends Size { url: string, content: Blob }

export async function openPhoto(address: string): Promise<Photo> {
  const content = await readFile(address)
  const image = new Image()
  image.src = showFile(content)
  await image.decode()
  return { url: image.src, content, width: image.naturalWidth, height: image.naturalHeight }
}
