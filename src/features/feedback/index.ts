export { default as FeedbackSheet } from './parts/FeedbackSheet.vue'
