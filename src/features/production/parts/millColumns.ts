/*
 * Builds the table columns that set the mills of a park side by side. Apart from the mill's name,
 * each column comes from one helper, which fixes the format at two decimals and puts the unit in
 * parentheses.
 */
import { twoDecimals } from '@/core'
import type { Column } from '@/kit'
import { t, type TextKey } from '@/texts'
import type { MillFigures } from '../api'

/**
 * The texts are looked up while this runs, so they are resolved at each call of `millColumns` and
 * not at import.
 */
const figure = (key: keyof MillFigures, title: TextKey, unit: TextKey): Column<MillFigures> =>
  ({ key, title: t(title), unit: `(${t(unit)})`, figure: twoDecimals })

/** How the mills of a park compare. */
export const millColumns = (): Column<MillFigures>[] => [
  { key: 'factoryName', title: t('home_7day_production.factory') },
  figure('proValue', 'home_7day_production.output', 'home_7day_production.tonUnit'),
  { ...figure('dayProValue', 'home_7day_production.dailyOutputPerTenThousand', 'home_7day_production.tonUnit'), joins: true },
  figure('electricValue', 'home_7day_production.electricityPerTon', 'home_7day_production.degreeUnit'),
  figure('downGradeProValue', 'home_7day_production.downgradedYarn', 'home_7day_production.tonUnit'),
  { ...figure('workValue', 'home_7day_production.laborPerTenThousand', 'home_7day_production.personUnit'), joins: true },
  figure('qualityScore', 'home_7day_production.qualityScore', 'home_7day_production.scoreUnit'),
]
