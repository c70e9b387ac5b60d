export { default as FileField } from './attachments/FileField.vue'
export { default as ZELFile } from './attachments/ZELFile.vue'
export type { Attachments } from './attachments/useAttachments'
export { VideoPreview, ZELFileImagePreview } from './layers'
