import { ref } from 'vue'
import { useChoice, useFactoryStore, useLoad, useMillProcesses, useUserFactoryStore, type ProcessItem } from '@/kit'
import { toProcessMachineOptions } from '@/kit/pickers'
import { getMachines } from '../api'

/**
 * Fields for the mill and the machine that a record is about. The user chooses among the mills that the user has
 * access to or, without any, among all mills of the park. `findProcess` returns the id of the process whose machines are
 * offered, one of the mill's processes. The caller stores `fields` in the draft of its form.
 */
export function useMachineOfMill(findProcess: (ofMill: readonly ProcessItem[]) => string | undefined, asked?: string) {
  const [granted, park] = [useUserFactoryStore().factories, useFactoryStore().factories]
  void granted.load()
  void park.load()
  const fields = { millCode: ref<string | null>(null), machineId: ref<string | null>(null) }

  const mills = () => (granted.data.length ? granted.data : park.data)
  const mill = useChoice(() => mills().map(({ factoryCode, factoryName }) => ({ value: factoryCode, label: factoryName })), {
    picked: fields.millCode,
    asked,
    initial: () => mills().length === 1 ? mills()[0]!.factoryCode : null,
    source: park,
  })

  const { source, processes } = useMillProcesses(() => mill.selected)
  const machines = useLoad({
    key: () => { const id = findProcess(processes.value); return mill.selected && id ? { mill: mill.selected, process: id } : null },
    load: getMachines,
    empty: [],
  })
  const machine = useChoice(() => toProcessMachineOptions(machines.data), { picked: fields.machineId, source: machines })
  const sent = () => ({
    factoryCode: mill.selected!,
    machineId: machine.selected!,
    machineNo: machine.entries.find(({ value }) => value === machine.selected)?.label,
  })
  return { fields, mill, source, processes, machine, sent }
}
