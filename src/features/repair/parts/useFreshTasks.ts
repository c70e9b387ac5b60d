import { onPageUnload } from '@/core'
import { triggerRefresh } from '@/home'
import { useReloadOnReturn, type Load } from '@/kit'

/**
 * Reloads a task list when the user returns to its page, and the home when the user leaves the page, since colleagues
 * may have changed tasks in the meantime.
 */
export function useFreshTasks(tasks: Load<unknown>) {
  useReloadOnReturn(tasks)
  onPageUnload(() => triggerRefresh('repair'))
}
