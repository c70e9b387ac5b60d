import { onPageUnload } from '@/core'
import { triggerRefresh } from '@/home'
import { useReloadOnReturn, type Load } from '@/kit'

/** Tasks change while the user is on another page: the list loads anew when he returns to it, the home when he leaves it. */
export function useFreshTasks(tasks: Load<unknown>) {
  useReloadOnReturn(tasks)
  onPageUnload(() => triggerRefresh('repair'))
}
