/*
 * Builds the labelled figures by which mills are compared one by one, outside a table. One helper
 * ties a key of the mill's data to its label and unit, and formats the value only when a mill is
 * passed in.
 */
import { displayValue } from '@/core'
import type { Measure } from '@/kit'
import { t, type TextKey } from '@/texts'
import type { MillFigures } from '../api'

/**
 * `value` returns finished text with two decimals, so it can't be used to sort or to calculate.
 */
const figure = (key: keyof MillFigures, label: TextKey, unit: TextKey): Measure<MillFigures> =>
  ({ label: t(label), unit: t(unit), value: mill => displayValue(mill[key], 2) })

/** Returns the figures by which a park compares its mills. */
export const millMeasures = (): Measure<MillFigures>[] => [
  figure('proValue', 'home_7day_production.output', 'home_7day_production.tonUnit'),
  figure('dayProValue', 'home_7day_production.dailyOutputPerTenThousand', 'home_7day_production.tonUnit'),
  figure('electricValue', 'home_7day_production.electricityPerTon', 'home_7day_production.degreeUnit'),
  figure('downGradeProValue', 'home_7day_production.downgradedYarn', 'home_7day_production.tonUnit'),
  figure('workValue', 'home_7day_production.laborPerTenThousand', 'home_7day_production.personUnit'),
  figure('qualityScore', 'home_7day_production.qualityScore', 'home_7day_production.scoreUnit'),
]
