/*
 * Builds the table columns for damage reports, in one order for rooms and another for public
 * areas. Both share the columns for report time, description and state. The kind also decides
 * which dictionary is used and which field of the report is looked up in it, so the two have to
 * match.
 */
import { useDict, type Column, type TickBoxes } from '@/kit'
import { t } from '@/texts'
import { dictionaries, mendingState, whatOf, type Kind, type Report } from '../model'

/** The columns of damage reports, for the staff that runs the dormitories. `boxes` adds check boxes to the first column. */
export function useRepairColumns(kind: Kind, boxes?: TickBoxes<Report>): Column<Report>[] {
  const kinds = useDict(dictionaries[kind].what)
  // The name is looked up when a cell is formatted. A code without a name in the dictionary shows
  // as '--'.
  const what = (report: Report) => kinds.label(whatOf(report, kind)) ?? '--'
  // `boxes` is spread last, so its properties win over those before it. If it is undefined, the
  // spread adds nothing.
  const reported: Column<Report> = { key: 'reportTime', title: t('repair_deal_module.reportTime'), time: true, ...boxes }
  const fault: Column<Report> = { key: 'repairDesc', title: t('repair_deal_module.repairDesc'), prose: true, width: 4 }
  const state: Column<Report> = {
    key: 'handleStatus',
    title: t('repair_deal_module.handleResult'),
    badge: mendingState,
    stays: true,
  }
  return kind === 'room'
    ? [
      reported,
      { key: 'roomName', title: t('repair_deal_module.roomName'), width: 6 },
      { key: 'roomRepairType', title: t('repair_deal_module.repairType'), format: what, joins: true },
      fault,
      { key: 'handleTime', title: t('repair_deal_module.handleTime'), time: true, joins: true },
      state,
    ]
    : [
      reported,
      { key: 'buildingType', title: t('repair_deal_module.location'), format: what },
      { key: 'locationName', title: t('repair_deal_module.address'), joins: true },
      fault,
      { key: 'workName', title: t('repair_deal_module.reporter'), joins: true, width: 6 },
      state,
    ]
}
