import { ref, watch } from 'vue'
import { usePageQuery } from '@/core'
import { allProcesses, useChoice, useLoad, usePeriod, useProcessTabs } from '@/kit'
import { getScoredMachines, type ScoredMachine } from '../api'
import { severalProcesses } from '../model'
import { checkResult } from '../routes'

/**
 * One of the machines that were wiped on a day: those that the user can score, or those that were.
 * The one that the page was opened with counts also where that list lacks it: then it is told what is wrong with it.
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

  /** Until the user chooses another day or process; the first ones may come late. */
  const isAsked = ref(true)
  /** The machine that was shown last. It stays when the list loses it, so that the form never jumps to another one. */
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
    /** Nothing else names the machine that a score belongs to. */
    get scored(): ScoredMachine | undefined {
      const taskId = machine.selected ?? shown.value ?? asked()
      return machines.data.find(one => one.taskId === taskId) ?? (taskId ? { taskId } : undefined)
    },
  }
}

/** Machines of several processes may share a number. */
const labelIn = (all: readonly ScoredMachine[], { machineNo, machineName }: ScoredMachine) =>
  (all.filter(other => other.machineNo === machineNo).length > 1 ? machineName : machineNo) || machineName || '--'
