import { nativeCamera, showError, showPermissionExplanation } from '@/core'
import { chooseAction, showLoading } from '@/platform'
import { captureWithNativeCamera, chooseFiles, editWithNativeImageEditor, pickWithNativeAlbum, readFile, type Capture } from '@/platform/media'
import { t } from '@/texts'
import { sourcesFor, wantedMedia, type Accept, type Source } from './rules'

interface Wish {
  accept?: Accept
  /** How many files there is room for. */
  most: number
  sourceType: readonly ('album' | 'camera')[]
  useNativeCamera: boolean
  directNativeCapture: boolean
  enableEdit: boolean
}

/** Lets the user take or choose files. Gives none when he thinks better of it. */
export async function pickFiles(wish: Wish): Promise<Capture[]> {
  try {
    const source = await chooseSource(wish)
    return source ? await pickFrom(source, wish) : []
  } catch (error) {
    console.error('[attachments] Nothing could be picked', error)
    showError(error, t('validation.selectFileFailed'))
    return []
  }
}

async function chooseSource({ accept, sourceType, useNativeCamera, directNativeCapture }: Wish) {
  const wanted = wantedMedia(accept)
  const camera = nativeCamera && sourceType.includes('camera')
  if (camera && directNativeCapture && wanted === 'all') return 'camera'

  const sources = sourcesFor(wanted, {
    camera: camera && useNativeCamera,
    album: nativeCamera && sourceType.includes('album'),
  })
  if (sources.length === 1) return sources[0]!
  const names = sourceType.includes('album') ? namesOfSources : { ...namesOfSources, ...namesAtCamera }
  const choice = await chooseAction({ options: sources.map(source => t(names[source])), cancel: t('cancel') })
  return choice === undefined ? undefined : sources[choice]!
}

/** Lets the user mark a picture in the phone's own editor. Gives nothing when he leaves it as it is. */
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

const namesOfSources = {
  camera: 'file.capture',
  album: 'file.selectFromAlbum',
  image: 'file.selectImage',
  video: 'file.selectVideo',
} as const

const namesAtCamera = { image: 'imageSource.camera', video: 'file.recordVideo' } as const

const longestFilm = 60

async function pickFrom(source: Source, { accept, most, sourceType, enableEdit }: Wish): Promise<Capture[]> {
  const wanted = wantedMedia(accept)
  if (source === 'album') return pickWithNativeAlbum({ maxCount: most, mediaType: wanted, enableOriginal: true, enableEdit })
  if (source === 'camera') {
    if (!await showPermissionExplanation('camera')) return []
    if (wanted !== 'image') await showPermissionExplanation('microphone')
    return captureWithNativeCamera({ maxDuration: longestFilm, captureMode: wanted === 'image' ? 'photo' : wanted, enableEdit })
  }
  const files = await chooseFiles({ media: source, fromCamera: !sourceType.includes('album'), several: most > 1 })
  return files.map(file => ({ file }))
}
