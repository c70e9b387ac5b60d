/*
 * Keeps the state of a report form and turns it into a request. The selected shift decides which
 * assigned machines are loaded, while the list of possible machines doesn't depend on it. The
 * user's changes lie in one correction that is tied to a shift; the tended machines, the question
 * before sending and the request are derived from it. Sending relies on `missing`, which lets a
 * report through only with a picked machine, a shift and both lists loaded.
 */
import { computed, shallowRef } from 'vue'
import { useSystemStore } from '@/core'
import { extend, useDraft, useLoad, useSubmit } from '@/kit'
import { t } from '@/texts'
import { getAssignedMachines, getPossibleMachines, findReportsOn, sendErrorReport, type ReportedMachine } from '../api'
import { completeId, mergeMachines, MachineType, shareOf, tellGivenUp, type ErrorReport, type TendedMachine } from '../model'
import type { Manner } from './manners'
import { useReportedShift } from './useReportedShift'

interface Start {
  manner: Manner
  jobType?: string
  /** The start time of the shift that is selected at first. */
  asked?: string
  /** An earlier report that the user had withdrawn and now sends again. */
  earlier?: ErrorReport
}

/**
 * The user's changes to the assigned machines. `picked` holds the keys of the machines that the user really tended,
 * `shares` only the corrected shares.
 */
interface Correction {
  shift: string | null
  /**
   * The order counts, since the request lists the tended machines in it.
   */
  picked: readonly string[]
  shares: Readonly<Record<string, number>>
}

/** The form in which the user reports the machines really tended in a shift, with the user's share of each. */
export function useMachineErrorReport({ manner, jobType, asked, earlier }: Start) {
  const system = useSystemStore()
  const chosenShift = shallowRef<string | null>(null)
  /** The user's corrections, with the shift that they are about. */
  const changedCorrection = shallowRef<Correction>()
  const shifts = useReportedShift(chosenShift, asked, earlier)
  // Drops the correction with each choice of a shift. The comparison in `correction` alone would
  // bring the old picks back as soon as the user returned to their shift.
  const shift = extend(shifts, {
    pick(start: string | null) {
      changedCorrection.value = undefined
      shifts.pick(start)
    },
  })
  // An earlier report without a start time has '' there, which must not match an empty selection.
  const isEarlier = (start: string | null) => !!start && start === earlier?.shiftStartTime

  const assigned = useLoad({
    key: () => shift.selected && { workStartTime: shift.selected, jobType },
    // The assigned machines stored in the earlier report take precedence for its shift. If it
    // holds none, they are requested as for other shifts.
    load: async params => isEarlier(params.workStartTime) && earlier!.assigned.length ? earlier!.assigned : getAssignedMachines(params),
    empty: [],
  })
  // `tended` and `read` look up picked keys in this list, so the machines of the earlier report
  // have to be in it.
  const possible = useLoad({ load: async () => manner.inOrder(mergeMachines(await getPossibleMachines(), earlier?.tended)), empty: [] })

  const getInitialCorrection = (shift: string | null): Correction => {
    const machines = isEarlier(shift) ? earlier!.tended : []
    return {
      shift,
      picked: machines.map(({ key }) => key),
      shares: Object.fromEntries(machines.filter(machine => shareOf(machine) !== 1).map(machine => [machine.key, shareOf(machine)])),
    }
  }
  const correction = computed(() =>
    changedCorrection.value?.shift === shift.selected ? changedCorrection.value : getInitialCorrection(shift.selected))
  // Builds on the current correction, so the first change keeps the rest of the earlier report and
  // takes over the selected shift.
  const change = (changed: Partial<Correction>) => { changedCorrection.value = { ...correction.value, ...changed } }

  const tended = computed(() => possible.data.filter(({ key }) => correction.value.picked.includes(key)))

  // Shares of removed machines go too: with 8 and 9 picked and 0.5 for 9, picking only 8 leaves no
  // shares.
  const pick = (picked: readonly string[]) =>
    change({ picked, shares: Object.fromEntries(Object.entries(correction.value.shares).filter(([key]) => picked.includes(key))) })

  /** Changes the user's share of a machine. Without `share`, the assigned share counts again. */
  function correct(key: string, share?: number) {
    const { [key]: _, ...others } = correction.value.shares
    change({ shares: share === undefined ? others : { ...others, [key]: share } })
  }

  const report = useSubmit({
    draft: useDraft(['errorReport', earlier?.shiftStartTime], { shift: chosenShift, filledIn: changedCorrection }),
    // The first list that isn't ready, assigned before possible, decides the message.
    missing() {
      if (!correction.value.picked.length) return t('tending_error.machinesMissing')
      if (!shift.params) return t('tending_error.shiftMissing')
      const open = [assigned, possible].find(({ state }) => state !== 'ready')
      return open && t(open.state === 'failed' ? 'common.loadFailed' : 'common.loadingText')
    },
    question() {
      const givenUp = tellGivenUp({ assigned: assigned.data, tended: tended.value })
      return givenUp && `${givenUp}\n${t('sending_module.sendQuestion')}`
    },
    read: () => {
      const { shiftStartTime, shiftDate, shiftName } = shift.params!
      const inPickedOrder = correction.value.picked.flatMap(key => possible.data.find(machine => machine.key === key) ?? [])
      // A machine that is both assigned and tended gets two entries, one of type 2 and one of type
      // 3.
      const detail = [...assigned.data.map(entry(MachineType.assigned)), ...inPickedOrder.map(entry(MachineType.tended))]
      return { shiftStartTime, shiftDate, shiftName, detail }
    },
    send: sendErrorReport,
    findEqual: sent => findReportsOn(sent, system.sessionInfo!),
    success: t('report_module.submitSuccess'),
  })

  // If a share of 1 is corrected to 0.5, the tended entry says 0.5. The assigned entry stays at 1
  // unless the manner has `correctsBoth`.
  const entry = (type: number) => (machine: TendedMachine): ReportedMachine => {
    const { key, machineId, machineCode = machineId, machineName, processName, shiftId } =
      completeId(machine, [...assigned.data, ...possible.data])
    const share = type === MachineType.tended || manner.correctsBoth ? correction.value.shares[key] : undefined
    const [machineNum, proportion] = [manner.numberOf(machine), share ?? shareOf(machine)]
    return { shiftId, machineId, machineName, machineNum, processName, machineCode, proportion, type }
  }

  return {
    shift,
    assigned,
    possible,
    // Getters read the computed values anew at each access; plain properties would keep the values
    // from setup.
    get picked() { return correction.value.picked },
    pick,
    get tended() { return tended.value },
    get corrected() { return correction.value.shares },
    correct,
    report,
  }
}
