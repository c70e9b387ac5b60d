export { default as CommentSheet } from './CommentSheet.vue'
export { readComment, type Comment, type Reply } from './comment'
