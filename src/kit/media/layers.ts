import { onDemand } from '../onDemand'

export const ZELImageEditor = onDemand(() => import('./editor/ZELImageEditor.vue'))
export const ZELFileImagePreview = onDemand(() => import('./viewer/ZELFileImagePreview.vue'))
export const VideoPreview = onDemand(() => import('./viewer/VideoPreview.vue'))
