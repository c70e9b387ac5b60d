export { default as CommentSheet } from './CommentSheet.vue'
export type { Comment, Reply } from './comment'
