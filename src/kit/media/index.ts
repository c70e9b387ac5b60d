export { default as ZELFile } from './attachments/ZELFile.vue'
export { default as ZELFaultFileUpload } from './attachments/ZELFaultFileUpload.vue'
export type { Attachments } from './attachments/useAttachments'
export { VideoPreview, ZELFileImagePreview } from './layers'
