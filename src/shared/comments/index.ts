export { default as CommentSheet } from './CommentSheet.vue'
export { readComment, statusFor, type Comment, type Reply } from './comment'
