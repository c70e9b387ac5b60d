import type { Column } from '@/kit'
import { t } from '@/texts'
import { rollerLabel, type MaintenanceTask } from '../model'
import { taskColumns } from './columns'
import { useRepairActions } from './useRepairActions'
import { useViewer } from './viewer'

/** The columns for tasks of the roller workshop, which repairs parts for all mills. A tap on a waiting task accepts it. */
export function useRollerColumns(): Column<MaintenanceTask>[] {
  const viewer = useViewer({ electric: false })
  const { grab } = useRepairActions(viewer, {
    success: t('repair_module.acceptSuccess'),
    failure: t('repair_module.acceptFailed'),
  })
  const col = taskColumns(viewer, { grab })
  return [
    // The process is left out, since the workshop repairs only one kind of machine.
    ...col.machine(t('home_repair_order.machine'), { owner: false, always: 'mill' }).filter(({ key }) => key !== 'workProcedureName'),
    col.description(),
    col.reportTime(),
    col.stop(t('home_repair_order.faultType')),
    col.status({ label: rollerLabel, recheck: false }),
  ]
}
