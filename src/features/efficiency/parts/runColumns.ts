import { displayText } from '@/core'
import type { Column } from '@/kit'
import { t } from '@/texts'
import type { Figure, Run } from '../model'

/** Returns the columns of a table of frames. `first` is the figure that comes first, speed or efficiency. */
export function runColumns(first: Figure): Column<Run>[] {
  const speed: Column<Run> = { key: 'speed', title: t('efficiency_module.spindleSpeed'), value: run => run.speed ?? 0, sort: true }
  const efficiency: Column<Run> = {
    key: 'efficiency',
    title: t('efficiency_module.runningEfficiency'),
    value: run => run.efficiency ?? 0,
    figure: { suffix: '%' },
    sort: true,
  }
  return [
    { key: 'machineNo', title: t('efficiency_module.machine'), format: ({ machineNo }) => displayText(machineNo, '-'), sort: 'machine' },
    ...first === 'speed' ? [speed, efficiency] : [efficiency, speed],
  ]
}
