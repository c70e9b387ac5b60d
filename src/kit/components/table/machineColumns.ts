import { getDisplayMachineLabel, NO_VALUE } from '@/core/formats'
import { t } from '@/texts'
import { findAmbiguity, type NamedMachine } from '../../data/machineNames'
import { processText, shortProcessName } from '../../data/processText'
import type { Column, ColumnOptions } from './column'

interface Options<Row> extends Partial<ColumnOptions<Row>> {
  title: string
  /** The column that is always shown. By default, both are shown only if not all machines are the user's own. */
  always?: 'process' | 'mill'
}

/** The columns that name the machine of each row: its number and, if the list needs them, its process and its mill. */
export function machineColumns<Row extends NamedMachine>({ always, ...options }: Options<Row>): Column<Row>[] {
  return [
    {
      value: getDisplayMachineLabel,
      format: row => getDisplayMachineLabel(row) || NO_VALUE,
      sort: 'machine',
      ...options,
      key: 'machineNo',
    },
    {
      key: 'workProcedureName',
      title: t('fault_module.workProcedure'),
      value: ({ workProcedureName }) => processText(shortProcessName(workProcedureName)),
      joins: true,
      show: (rows, tabs) => always === 'process' || findAmbiguity(rows, tabs).process,
    },
    {
      key: 'factoryName',
      title: t('repair_module.workshop'),
      joins: true,
      show: (rows, tabs) => always === 'mill' || findAmbiguity(rows, tabs).mill,
    },
  ]
}
