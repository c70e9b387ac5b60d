/*
 * Passes each component to onDemand as a dynamic import, so that this module has no static import
 * of them.
 */
import { onDemand } from '../onDemand'

export const ZELImageCropper = onDemand(() => import('./cropper/ZELImageCropper.vue'))
export const ZELImageEditor = onDemand(() => import('./editor/ZELImageEditor.vue'))
export const ZELFileImagePreview = onDemand(() => import('./viewer/ZELFileImagePreview.vue'))
export const VideoPlayer = onDemand(() => import('./viewer/VideoPlayer.vue'))
