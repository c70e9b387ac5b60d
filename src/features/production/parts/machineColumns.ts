import { computed } from 'vue'
import type { Column } from '@/kit'
import { listText, t } from '@/texts'
import type { ShiftMachine } from '../api'

const percent = { suffix: '%' }

/** Returns the lowest normal efficiency, which is a tenth below the median of all machines in the table. */
function limitOf(machines: readonly ShiftMachine[]) {
  const efficiencies = machines.flatMap(({ avgEfficiency }) => avgEfficiency ?? []).sort((a, b) => a - b)
  return 0.9 * (efficiencies[Math.floor(efficiencies.length / 2)] ?? 0)
}

/** The columns of tables about the machines in a shift. */
export function machineColumns(machines: () => readonly ShiftMachine[]) {
  const limit = computed(() => limitOf(machines()))
  return {
    machine: { key: 'machineNum', title: t('production_module.machineNum'), sort: 'machine' },
    output: { key: 'output', title: t('shiftOutput'), unit: '(kg)', figure: 2, sort: true },
    efficiency: {
      key: 'avgEfficiency', title: t('production_module.runningEfficiency'), figure: percent, sort: true,
      tone: ({ avgEfficiency }) => avgEfficiency != null && avgEfficiency < limit.value && 'alarm',
    },
    rank: { key: 'rank', title: t('production_module.outputRank'), sort: true },
    operators: {
      key: 'operators', title: t('production_module.stationPerson'), prose: false,
      value: ({ operators }) => operators && listText(operators.flatMap(({ name }) => name || [])),
    },
  } satisfies Record<string, Column<ShiftMachine>>
}
