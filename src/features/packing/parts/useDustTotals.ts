import { computed } from 'vue'
import { displayValue } from '@/core'
import { inUnit, t, type TextKey } from '@/texts'
import { totalOf } from '../model'

/** The number and the weight of some bags, as tiles. */
export const useDustTotals = (bags: () => Parameters<typeof totalOf>[0], [count, weight]: readonly [TextKey, TextKey]) => computed(() => {
  const sum = totalOf(bags())
  return [
    { label: t(count), value: sum.count },
    { label: inUnit(t(weight), t('production_module.outputTon')), value: displayValue(sum.tons, 2) },
  ]
})
