import { nativeCamera, showError, showPermissionExplanation } from '@/core'
import { chooseAction, showLoading } from '@/platform'
import { captureWithNativeCamera, chooseFiles, editWithNativeImageEditor, pickWithNativeAlbum, readFile, type Capture } from '@/platform/media'
import { t } from '@/texts'
import type { Media } from './rules'

export type Source = 'camera' | 'album'

interface Wish {
  from: Source
  accept?: Media
  /** How many files there is room for. */
  most: number
  edit: boolean
}

/** Lets the user take or choose files. Gives none when he thinks better of it. */
export async function pickFiles(wish: Wish): Promise<Capture[]> {
  try {
    return await (nativeCamera ? pickOnPhone(wish) : pickInBrowser(wish))
  } catch (error) {
    console.error('[attachments] Nothing could be picked', error)
    showError(error, t('validation.selectFileFailed'))
    return []
  }
}

const longestFilm = 60

async function pickOnPhone({ from, accept, most, edit: enableEdit }: Wish) {
  if (from === 'album') return pickWithNativeAlbum({ maxCount: most, mediaType: accept ?? 'all', enableOriginal: true, enableEdit })
  if (!await showPermissionExplanation('camera')) return []
  if (accept !== 'image') await showPermissionExplanation('microphone')
  return captureWithNativeCamera({ maxDuration: longestFilm, captureMode: accept === 'image' ? 'photo' : accept ?? 'all', enableEdit })
}

/** Its file chooser offers one kind of media. */
async function pickInBrowser({ from, accept, most }: Wish) {
  const media = accept ?? await chooseMedia(from)
  const files = media ? await chooseFiles({ media, fromCamera: from === 'camera', several: most > 1 }) : []
  return files.map(file => ({ file }))
}

const kinds = ['image', 'video'] as const
const names = {
  album: { image: 'file.selectImage', video: 'file.selectVideo' },
  camera: { image: 'imageSource.camera', video: 'file.recordVideo' },
} as const

async function chooseMedia(from: Source) {
  const choice = await chooseAction({ options: kinds.map(kind => t(names[from][kind])), cancel: t('cancel') })
  return choice === undefined ? undefined : kinds[choice]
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
