import { twoDecimals } from '@/core'
import type { Column } from '@/kit'
import { t } from '@/texts'
import type { ShiftMachine } from '../api'

const percent = { suffix: '%' }

/** What tables say of a machine in a shift. */
export const machineColumns = () => ({
  machine: { key: 'machineNum', title: t('production_module.machineNum'), sort: 'machine' },
  output: { key: 'output', title: t('shiftOutput'), unit: '(kg)', figure: twoDecimals, sort: true },
  efficiency: { key: 'avgEfficiency', title: t('production_module.runningEfficiency'), figure: percent, sort: true },
  rank: { key: 'rank', title: t('production_module.outputRank'), figure: {}, sort: true },
  operators: {
    key: 'operators', title: t('production_module.stationPerson'), prose: false,
    value: ({ operators }) => operators?.map(({ name }) => name).filter(Boolean).join('、'),
  },
} satisfies Record<string, Column<ShiftMachine>>)
