import { useLayer } from '@/core'
import { useReopened } from '@/kit'
import { getTask } from '../api'
import type { MaintenanceTask } from '../model'
import RatingForm from './RatingForm.vue'

/** Returns a function that opens the form in which the user rates a repair. `onRated` is called after the rating is saved. */
export function useRating(onRated: () => unknown) {
  const open = useLayer(RatingForm)
  const rate = (task: MaintenanceTask) => open({ task, onRated })
  useReopened(async (form, taskId = '') => {
    const task = form === 'rating' && await getTask(taskId)
    if (task) rate(task)
  })
  return rate
}
