import { handlePermissionDenied, nativeCamera, showError, showPermissionExplanation } from '@/core'
import { chooseAction, showLoading } from '@/platform'
import {
  captureWithNativeCamera,
  chooseFiles,
  editWithNativeImageEditor,
  pickWithNativeAlbum,
  readFile,
  shrinkPhoto,
  type Capture,
} from '@/platform/media'
import { t } from '@/texts'
import { sourcesFor, wantedMedia, type Accept, type Source } from './rules'

export type From = readonly ('album' | 'camera')[]

/** The options of a field for picking files. */
export interface Picking {
  accept?: Accept
  /** Lets the user mark and crop photos. */
  enableImageEditor?: boolean
  /** The maximum length of a video in seconds. */
  maxVideoDuration: number
  /** The camera that takes videos. */
  cameraDirection: 'back' | 'front'
  /** Whether photos can be sent in their original size. */
  imageSizeType: readonly ('original' | 'compressed')[]
  menuText?: { selectImage?: string, selectVideo?: string }
  /** Uses the phone shell's own camera, if there is one. `directNativeCapture` opens it without a menu. */
  useNativeCamera?: boolean
  directNativeCapture?: boolean
}

interface Wish extends Picking {
  from: From
  most: number
}

/** Lets the user take or choose files. Returns an empty list if the user cancels. */
export async function pickFiles(wish: Wish): Promise<Capture[]> {
  let source: Source | undefined
  try {
    source = await chooseSource(wish)
    return source ? await pickFrom(source, wish) : []
  } catch (error) {
    if (await handlePermissionDenied(error, source === 'album' ? 'album' : 'camera')) return []
    console.error('[attachments] Nothing could be picked', error)
    showError(error, t('validation.selectFileFailed'))
    return []
  }
}

async function chooseSource({ accept, from, menuText, useNativeCamera, directNativeCapture }: Wish): Promise<Source | undefined> {
  const wanted = wantedMedia(accept)
  const camera = nativeCamera && from.includes('camera')
  if (camera && directNativeCapture && wanted === 'all') return 'camera'

  const sources = sourcesFor(wanted, { camera: camera && !!useNativeCamera, album: nativeCamera && from.includes('album') })
  if (sources.length === 1) return sources[0]
  const takes = !from.includes('album')
  const names = {
    camera: t('file.capture'),
    album: t('file.selectFromAlbum'),
    image: menuText?.selectImage ?? t(takes ? 'imageSource.camera' : 'file.selectImage'),
    video: menuText?.selectVideo ?? t(takes ? 'file.recordVideo' : 'file.selectVideo'),
  }
  const choice = await chooseAction({ options: sources.map(source => names[source]), cancel: t('cancel') })
  return choice === undefined ? undefined : sources[choice]
}

async function pickFrom(source: Source, wish: Wish): Promise<Capture[]> {
  const { accept, from, most, enableImageEditor: enableEdit = false } = wish
  const wanted = wantedMedia(accept)
  if (source === 'album') {
    return pickWithNativeAlbum({ maxCount: most, mediaType: wanted, enableOriginal: wish.imageSizeType.includes('original'), enableEdit })
  }
  if (source === 'camera') {
    if (!await showPermissionExplanation('camera')) return []
    if (wanted !== 'image') await showPermissionExplanation('microphone')
    return captureWithNativeCamera({ maxDuration: wish.maxVideoDuration, captureMode: wanted === 'image' ? 'photo' : wanted, enableEdit })
  }
  const camera = from.includes('album') ? undefined : source === 'video' ? wish.cameraDirection : 'back'
  const files = await chooseFiles({ media: source, camera, several: most > 1 })
  const isShrunk = source === 'image' && wish.imageSizeType.includes('compressed')
  return (isShrunk ? await shrinkPhotos(files) : files).map(file => ({ file }))
}

/**
 * Makes photos smaller, one after the other, since several at once need too much memory. Blocks taps meanwhile, so that
 * the user can't send a form without them.
 */
async function shrinkPhotos(photos: readonly File[]): Promise<File[]> {
  const hideLoading = showLoading(t('imageEditor.processing'))
  const shrunk: File[] = []
  for (const photo of photos) shrunk.push(await shrinkPhoto(photo))
  hideLoading()
  return shrunk
}

/** Opens a picture in the phone's own editor. Returns undefined if it wasn't changed. */
export async function editOnPhone(address: string): Promise<Blob | undefined> {
  const unread = () => { throw new Error(t('validation.fileDownloadFailed')) }
  try {
    const picture = await readFile(address).catch(unread).finally(showLoading(t('validation.fileLoading')))
    return await editWithNativeImageEditor(picture)
  } catch (error) {
    console.error('[attachments] The phone could not edit a picture', error)
    showError(error, t('validation.selectFileFailed'))
    return undefined
  }
}
