import { computed } from 'vue'
import { displayValue } from '@/core'
import { inUnit, t, type TextKey } from '@/texts'
import { sumOf } from '../model'

/** The number and the weight of some bags, as tiles. */
export const useDustTotals = (bags: () => Parameters<typeof sumOf>[0], [count, weight]: readonly [TextKey, TextKey]) => computed(() => {
  const sum = sumOf(bags())
  return [
    { label: t(count), value: sum.count },
    { label: inUnit(t(weight), t('production_module.outputTon')), value: displayValue(sum.tons, 2) },
  ]
})
