import { computed, ref, watch } from 'vue'
import { useLoad, useSubmit } from '@/kit'
import { t } from '@/texts'
import { getAssignedMachines, getPossibleMachines, sendErrorReport, type ReportedMachine } from '../api'
import { mergeMachines, MachineType, shareOf, type ErrorReport, type TendedMachine } from '../model'
import type { Manner } from './manners'
import { useReportedShift } from './useReportedShift'

interface Start {
  manner: Manner
  jobType?: string
  /** The start of the shift to begin with. */
  asked?: string
  /** A withdrawn report that is filed again. */
  earlier?: ErrorReport
}

/** A worker says which machines he really tended in a shift, and with which share each of them counts. */
export function useMachineErrorReport({ manner, jobType, asked, earlier }: Start) {
  const shift = useReportedShift(asked, earlier)
  const isEarlier = (start: string | null) => !!start && start === earlier?.shiftStartTime

  const assigned = useLoad({
    key: () => shift.selected && { workStartTime: shift.selected, jobType },
    load: async params => isEarlier(params.workStartTime) && earlier!.assigned.length ? earlier!.assigned : getAssignedMachines(params),
    empty: [],
  })
  const possible = useLoad({ load: async () => manner.inOrder(mergeMachines(await getPossibleMachines(), earlier?.tended)), empty: [] })

  const picked = ref<readonly string[]>([])
  const corrected = ref<Record<string, number>>({})

  watch(() => shift.selected, selected => {
    const before = isEarlier(selected) ? earlier!.tended : []
    picked.value = before.map(({ key }) => key)
    corrected.value = Object.fromEntries(before.filter(machine => shareOf(machine) !== 1).map(machine => [machine.key, shareOf(machine)]))
  }, { immediate: true })

  const tended = computed(() => possible.data.filter(({ key }) => picked.value.includes(key)))

  function pick(keys: readonly string[]) {
    picked.value = keys
    corrected.value = Object.fromEntries(Object.entries(corrected.value).filter(([key]) => keys.includes(key)))
  }

  /** Without a share the machine counts as it did. */
  function correct(key: string, share?: number) {
    const { [key]: _, ...others } = corrected.value
    corrected.value = share === undefined ? others : { ...others, [key]: share }
  }

  const report = useSubmit({
    missing() {
      if (!picked.value.length) return t('tending_error.machinesMissing')
      if (!shift.params) return t('tending_error.shiftMissing')
      const open = [assigned, possible].find(({ state }) => state !== 'ready')
      return open && t(open.state === 'failed' ? 'common.loadFailed' : 'common.loadingText')
    },
    send: () => {
      const { shiftStartTime, shiftDate, shiftName } = shift.params!
      const inPickedOrder = picked.value.flatMap(key => possible.data.find(machine => machine.key === key) ?? [])
      const detail = [...assigned.data.map(entry(MachineType.assigned)), ...inPickedOrder.map(entry(MachineType.tended))]
      return sendErrorReport({ shiftStartTime, shiftDate, shiftName, detail })
    },
    success: t('report_module.submitSuccess'),
  })

  const entry = (type: number) => (machine: TendedMachine): ReportedMachine => {
    const { key, machineId, machineCode = machineId, machineName, processName, shiftId } = machine
    const correction = type === MachineType.tended || manner.correctsBoth ? corrected.value[key] : undefined
    return { shiftId, machineId, machineName, machineNum: manner.numberOf(machine), processName, machineCode, proportion: correction ?? shareOf(machine), type }
  }

  return {
    shift,
    assigned,
    possible,
    get picked() { return picked.value },
    pick,
    get tended() { return tended.value },
    get corrected() { return corrected.value },
    correct,
    report,
  }
}
