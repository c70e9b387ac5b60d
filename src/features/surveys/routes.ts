/*
 * Defines the list of the user's questionnaires and the page for a single one, which needs its id.
 */
import { definePage } from '@/core'

export const surveys = definePage('mod/mylife/survey', {
  title: 'question_module.my_survey',
  load: () => import('./pages/Surveys.vue'),
})
export const survey = definePage<'id'>('mod/mylife/surveyDetail', {
  title: 'question_detail_module.fill_survey',
  load: () => import('./pages/Survey.vue'),
})
