/*
 * Registers the card for notices, whose component is imported on demand.
 */
import { defineHomeSections } from './sections'

defineHomeSections({
  HomeNotification: () => import('./notices/HomeNotification.vue'),
})
