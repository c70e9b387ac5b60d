/*
 * Declares the page with earlier feedback, loaded on demand.
 */
import { definePage } from '@/core'

export const feedbackHistory = definePage('mod/feedback/feedbackHistory', {
  title: 'feedback_module.title',
  load: () => import('./pages/FeedbackHistory.vue'),
})
