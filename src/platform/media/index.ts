export { chooseFiles } from './choose'
export { showFile, readFile, releaseAddress } from './files'
export { durationOf, firstFrame, type FrameOptions } from './firstFrame'
export {
  captureWithNativeCamera, editWithNativeImageEditor, openDocument, pickWithNativeAlbum, playWithNativeVideoPlayer, type Capture,
} from './native'
export { shrinkPhoto } from './shrinkPhoto'
