import { ref, watch } from 'vue'
import { usePageQuery } from '@/core'
import { allProcesses, useChoice, useLoad, usePeriod, useProcessTabs } from '@/kit'
import { getScoredMachines, type ScoredMachine } from '../api'
import { severalProcesses } from '../model'
import { checkResult } from '../routes'

/**
 * The selected machine among those wiped on a day: with status 0 those that the user can score, otherwise all. The
 * machine that the page was opened with stays selected even if the list lacks it; its page then shows the reason.
 */
export function useWipedMachine(status?: 0) {
  const query = usePageQuery(checkResult)
  const day = usePeriod('productionDay', { asked: query.yearMonth })
  const { tabs } = useProcessTabs({ asked: query.processId, withAll: true, first: allProcesses, roles: severalProcesses })
  const machines = useLoad({
    key: () => day.selected && tabs.params && { workDate: day.selected, status, workProcedureId: '', ...tabs.params },
    load: getScoredMachines,
    empty: [],
  })

  /**
   * Whether the machine that the page was opened with still counts: until the user chooses another day or process.
   * The first day and process may load late, which isn't a choice of the user.
   */
  const isAsked = ref(true)
  /** The machine shown last. It stays selected if the list loses it, so that the form never switches to another machine. */
  const shown = ref<string>()
  watch([() => day.selected, () => tabs.selected], ([now], [before, process]) => {
    if (now !== before ? before : process) {
      isAsked.value = false
      shown.value = undefined
    }
  })
  const asked = () => (isAsked.value ? query.taskId : undefined)
  const machine = useChoice(() => machines.data.map(one => ({ value: one.taskId, label: labelIn(machines.data, one) })), {
    source: machines,
    initial: () => shown.value ?? asked() ?? (machines.data.find(({ taskId }) => taskId === query.taskId) ?? machines.data[0])?.taskId,
  })
  watch(() => machine.selected, taskId => { if (taskId) shown.value = taskId }, { immediate: true })
  return {
    day,
    tabs,
    machine,
    /** The machine to which a score belongs. */
    get scored(): ScoredMachine | undefined {
      const taskId = machine.selected ?? shown.value ?? asked()
      return machines.data.find(one => one.taskId === taskId) ?? (taskId ? { taskId } : undefined)
    },
  }
}

/** The label of a machine. Machines of several processes may share a number, so these use their name. */
const labelIn = (all: readonly ScoredMachine[], { machineNo, machineName }: ScoredMachine) =>
  (all.filter(other => other.machineNo === machineNo).length > 1 ? machineName : machineNo) || machineName || '--'
