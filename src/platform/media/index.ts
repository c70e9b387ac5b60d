export { chooseFiles } from './choose'
export { readFile, releaseFile, toLocalFile, type LocalFile } from './files'
export { firstFrame } from './firstFrame'
export {
  captureWithNativeCamera, editWithNativeImageEditor, pickWithNativeAlbum, playWithNativeVideoPlayer, type Capture,
} from './native'
