import { number, record, text, type Read } from '@/core'
import { count, t } from '@/texts'

/** Speed and efficiency of a spinning frame in a shift. */
export const readRun = record({
  machineNo: text,
  /** Spindle speed in turns per minute. */
  speed: number,
  /** In per cent. */
  efficiency: number,
  factoryName: text,
  remark: text,
})
export type Run = Read<typeof readRun>

/** The figure by which a page compares the frames. */
export type Figure = 'speed' | 'efficiency'

export const figureOf = (type: string | undefined): Figure => type === 'efficiency' ? 'efficiency' : 'speed'

/**
 * The bands of speed or efficiency, from low to high. The key of a speed band is its upper limit in hundreds of turns
 * per minute; the key of an efficiency band is its lower limit in per cent.
 */
export const bandsOf = (figure: Figure) => figure === 'speed'
  ? [
    { key: '180', label: count('1.8', t('home_efficiency_analysis.belowTenThousandRpm')) },
    { key: '185', label: count('1.8-1.85', t('home_efficiency_analysis.tenThousandRpm')) },
    { key: '190', label: count('1.85-1.9', t('home_efficiency_analysis.tenThousandRpm')) },
    { key: '195', label: count('1.9-1.95', t('home_efficiency_analysis.tenThousandRpm')) },
    { key: '200', label: count('1.95', t('home_efficiency_analysis.aboveTenThousandRpm')) },
  ]
  : [
    { key: '92', label: t('efficiency.below', { end: '93%' }) },
    { key: '93', label: '93-94%' },
    { key: '94', label: '94-95%' },
    { key: '95', label: '95-96%' },
    { key: '96', label: t('efficiency.above', { end: '96%' }) },
  ]

/** Returns the minimum and the maximum of a chart's axis, slightly outside the values. */
export function findAxisEnds(figure: Figure, values: readonly number[]) {
  if (!values.length) return {}
  const [lowest, highest] = [Math.min(...values), Math.max(...values)]
  return figure === 'speed'
    ? { min: Math.max(0, 1000 * Math.floor((lowest - 500) / 1000)), max: 1000 * Math.ceil((highest + 500) / 1000) }
    : { min: Math.max(0, Math.floor(lowest - 5)), max: Math.min(100, Math.ceil(highest + 5)) }
}
