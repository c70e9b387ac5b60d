/*
 * Describes the columns in which a list shows plates: which field each one reads, its translated
 * title, and how the value is turned into a figure, a time or a badge. The machine's number and
 * the state's wording come from the model.
 */
import { shiftRemark, type Column } from '@/kit'
import { t } from '@/texts'
import type { Plate } from '../api'
import { numberOf, stateOf } from '../model'

/**
 * A function rather than a constant, so that t() runs when a list asks for its columns and not
 * while the module is being imported.
 */
export const plateColumns = (): Column<Plate>[] => [
  { key: 'name', title: t('cottonPlate.machine'), value: plate => numberOf(plate), joins: true, sort: 'machine' },
  { key: 'orderNo', title: t('cottonPlate.plateNo'), sort: true },
  { key: 'weight', title: t('cottonPlate.weight'), unit: `(${t('cottonPlate.weightUnit')})`, figure: 2, joins: true, sort: true },
  { key: 'pluckerSide', title: t('cottonPlate.graspSurface'), sort: true },
  { key: 'startTime', title: t('cottonPlate_detail.plateTime'), time: true, joins: true, sort: true },
  { key: 'pluckerOrderStatus', title: t('cottonPlate.status'), sort: true, badge: plate => [stateOf(plate), ...shiftRemark(plate)], stays: true },
]
