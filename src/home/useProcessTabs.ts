/*
 * Narrows a list of tasks to the work process chosen in a tab. The role decides which processes
 * are offered, and the tabs' counts and the shown tasks are both derived from the same getter, so
 * they follow its changes together.
 */
import { computed } from 'vue'
import { useSystemStore, type RoleCode } from '@/core'
import { useChoice, useProcessStore } from '@/kit'
import { t } from '@/texts'

const drawing = ['WP_Roving', 'WP_EndDraw', 'WP_PreDraw', 'WP_Lap', 'WP_Combing']
const carding = ['WP_Card', 'WP_BL', 'WP_Auxiliary']

/**
 * Roles without an entry are offered every process except `WP_BP`.
 */
const ownProcesses: Partial<Record<RoleCode, string[]>> = {
  BCWXG_USER: drawing, BCGDZ_USER: drawing, BCCOACH_USER: drawing,
  QSLJL_USER: carding, QSLGDZ_USER: carding, QSLWXG_USER: carding,
}

const all = 'all'

interface OfProcess { workProcedureId?: string | null }

/**
 * Tabs for the work processes that concern the user, with "all" before them; each tells how many of the tasks are its own.
 *
 *     const { tabs, shown } = useProcessTabs(() => handOvers.data)
 */
export function useProcessTabs<Task extends OfProcess>(tasks: () => readonly Task[]) {
  const system = useSystemStore()
  const { processes } = useProcessStore()
  void processes.load()

  const own = computed(() => system.currentRole ? ownProcesses[system.currentRole] : undefined)
  // `??` falls back only if the role has no list; a `false` from `includes` stands.
  const concerns = (code: string) => own.value?.includes(code) ?? code !== 'WP_BP'
  const tasksOf = (process: string) => tasks().filter(task => task.workProcedureId === process)

  const tabs = useChoice(() => {
    const offered = processes.data.filter(({ code }) => concerns(code))
      .map(({ id, label }) => ({ value: id, label, count: tasksOf(id).length }))
    // The first count covers tasks of processes without a tab too, so it can exceed the sum of the
    // others.
    return offered.length ? [{ value: all, label: t('all'), count: tasks().length }, ...offered] : []
  }, { source: processes })

  const shown = computed(() => {
    const { selected } = tabs
    // Without a selection, the whole list is shown.
    return selected === null || selected === all ? tasks() : tasksOf(selected)
  })
  return { tabs, shown }
}
