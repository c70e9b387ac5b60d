/*
 * Builds the columns for a user's own reports, where the rating and the state of the repair share
 * the last column. A caller may rename the machine's column and pass a selection, whose state the
 * check and tap of that column use.
 */
import { formatDateTime, getDisplayMachineLabel, NO_VALUE } from '@/core'
import type { Column, Selection } from '@/kit'
import { t } from '@/texts'
import { processText, reportLabels, type MaintenanceTask } from '../model'

interface Options {
  /** How the machine's column is called. */
  machine?: string
  /** The reports that the user can tick. */
  selection?: Selection<MaintenanceTask>
}

/** The columns of what a user has reported himself. */
export function reportColumns({ machine = t('repair_module.machineNo'), selection }: Options = {}): Column<MaintenanceTask>[] {
  const time = (key: 'reporterTime' | 'mechanicGrabTime', title: string) =>
    ({ key, title, format: (task: MaintenanceTask) => formatDateTime(task[key], 'MM-dd HH:mm') })

  return [
    {
      key: 'machineNo',
      title: machine,
      // `||` also replaces an empty label, which `??` would let through.
      format: task => getDisplayMachineLabel(task) || NO_VALUE,
      // Undefined without a selection or for a report that can't be ticked; false means that it
      // can be ticked but isn't yet.
      check: task => selection?.can(task) ? selection.has(task) : undefined,
      tap: selection?.toggle,
    },
    { key: 'workProcedureName', title: t('fault_module.workProcedure'), value: processText },
    { key: 'taskDesc', title: t('repair_module.faultDescription') },
    time('reporterTime', t('repair_module.reportTime')),
    time('mechanicGrabTime', t('repair_module.grabTime')),
    { key: 'mechanicName', title: t('repair_module.grabPerson') },
    { key: 'status', title: t('repair_module.status'), badge: reportLabels, stays: true },
  ]
}
