import { computed, ref, watch } from 'vue'
import { usePageQuery } from '@/core'
import { allProcesses, useChoice, useLoad, usePeriod, useProcessTabs } from '@/kit'
import { getScoredMachines, type ScoredMachine } from '../api'
import { isTailYarn, severalProcesses } from '../model'
import { checkResult } from '../routes'

const idOf = ({ taskId }: ScoredMachine) => String(taskId)

/**
 * The selected machine among those that were wiped on a day. With `status` 0, only machines that the user can still
 * score are offered. The machine for which the page was opened stays selected even if it isn't in the list; the page
 * then shows why it can't be scored.
 */
export function useWipedMachine(status?: 0) {
  const query = usePageQuery(checkResult)
  const day = usePeriod('productionDay', { asked: query.yearMonth, stays: status === 0 })
  const { tabs } = useProcessTabs({ asked: query.processId, roles: severalProcesses })
  const machines = useLoad({
    key: () => day.selected && tabs.params && { workDate: day.selected, status, workProcedureId: '', ...tabs.params },
    load: getScoredMachines,
    empty: [],
  })

  /** Whether the list has several kinds of machines, such as "5号预并机" and "13号末并机". */
  const hasSeveralKinds = computed(() => new Set(machines.data.map(({ machineName }) => machineName?.replace(/\w+/g, ''))).size > 1)

  /** The label of a machine: its number, or its name if other machines may have the same number. */
  function labelOf({ machineNo, machineName }: Pick<ScoredMachine, 'machineNo' | 'machineName'>) {
    const isAmbiguous = tabs.selected === allProcesses
      || hasSeveralKinds.value
      || isTailYarn({ machineName }) // The numbers of these machines also belong to roving frames.
      || machines.data.filter(other => other.machineNo === machineNo).length > 1
    return (isAmbiguous ? machineName || machineNo : machineNo || machineName) || '--'
  }

  /**
   * Whether the machine for which the page was opened stays selected: until the user chooses another day or process.
   * The loading of the first day and process doesn't count as a choice.
   */
  const isAsked = ref(true)
  /**
   * The id of the wiping that was shown last. It stays selected even if a reload removes it from the list, so that
   * the form never switches to another machine.
   */
  const shown = ref<string>()
  watch([() => day.selected, () => tabs.selected], ([now], [before, process]) => {
    if (now !== before ? before : process) {
      isAsked.value = false
      shown.value = undefined
    }
  }, { flush: 'sync' })
  const asked = () => (isAsked.value ? query.taskId : undefined)
  const machine = useChoice(() => machines.data.map(one => ({ value: idOf(one), label: labelOf(one) })), {
    source: machines,
    initial() {
      const ids = machines.data.map(idOf)
      return shown.value ?? asked() ?? ids.find(id => id === query.taskId) ?? ids[0]
    },
  })
  watch(() => machine.selected, taskId => { if (taskId) shown.value = taskId }, { immediate: true })
  return {
    day,
    tabs,
    machine,
    labelOf,
    /** Shows a machine even if it isn't in the list any more. */
    show(taskId: string) {
      machine.pick(taskId)
      shown.value = taskId
    },
    /** The wiped machine that the page shows. */
    get scored(): ScoredMachine | undefined {
      const taskId = machine.selected ?? shown.value ?? asked()
      return machines.data.find(one => idOf(one) === taskId) ?? (taskId ? { taskId } : undefined)
    },
    /** The request parameters for this machine. They stay the same when the list with its number arrives. */
    get params() { return this.scored && { taskId: idOf(this.scored) } },
  }
}
