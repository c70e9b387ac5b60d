import { onBeforeUnmount, watch } from 'vue'
import { readFile, releaseAddress, showFile } from '@/platform/media'
import { useLoad } from '../../data'
import type { NoKey } from '../../data/loader'
import type { Size } from '../shapes'

/** A picture that has loaded. */
export interface Photo extends Size { url: string, content: Blob }

async function openPhoto(address: string): Promise<Photo> {
  const content = await readFile(address)
  const image = new Image()
  image.src = showFile(content)
  await image.decode()
  return { url: image.src, content, width: image.naturalWidth, height: image.naturalHeight }
}

/** Opens a photo. Its memory is freed when another photo replaces it, and at the latest with the component. */
export function usePhoto(address: () => string | NoKey) {
  const photo = useLoad({ key: address, load: openPhoto, lasting: true })
  const release = (photo: Photo | null) => { if (photo) releaseAddress(photo.url) }
  watch(() => photo.data, (_, before) => release(before))
  onBeforeUnmount(() => release(photo.data))
  return photo
}
