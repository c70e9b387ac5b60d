import { onPageUnload } from '@/core'
import { triggerRefresh } from '@/home'
import { useReloadOnReturn, type Load } from '@/kit'

/** Reloads the list when the user returns to it, and the home page when the user leaves, since tasks change meanwhile. */
export function useFreshTasks(tasks: Load<unknown>) {
  useReloadOnReturn(tasks)
  onPageUnload(() => triggerRefresh('repair'))
}
