export { default as ZELRichTextEditor } from './ZELRichTextEditor.vue'
export type { Block } from './blocks'
