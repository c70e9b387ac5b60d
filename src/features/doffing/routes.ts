import { definePage, type RoleCode } from '@/core'
import type { TextKey } from '@/texts'

export interface History {
  /** Users whose first role is in this list choose from the two shifts of each day. */
  halfDayRoles?: RoleCode[]
  /** The heading of the column that shows by how much a doffing took longer than three minutes. */
  aboveThree?: TextKey
}

export interface Prediction {
  history: ReturnType<typeof history>
  withWiping?: boolean
}

const history = (path: string, props: History) => definePage<'workStartTime'>(path, {
  title: 'fallingVeilHistory',
  load: () => import('./pages/DoffingHistory.vue'),
  props: { ...props },
})

const prediction = (path: string, props: Prediction) => definePage<'workStartTime'>(path, {
  title: 'fallingVeilPredict',
  load: () => import('./pages/DoffingPrediction.vue'),
  props: { ...props },
})

export const doffingHistory = history('mod/fallingVeil/fallingVeilHistory', { halfDayRoles: ['SCZG_USER', 'YYCZ_USER', 'XSGDZ_USER'] })
export const doffingPrediction = prediction('mod/fallingVeil/fallingVeilPredict', { history: doffingHistory })

// The doffing pages of group leaders, shift leaders and wipers

const aboveThree = 'fallingVeil_module.overThreeMinute'
const groupsDoffingHistory = history('mod/XSZZ/fallingVeil/fallingVeilHistory', { aboveThree })
const shiftsDoffingHistory = history('mod/YZBZ/fallingVeil/fallingVeilHistory', {
  halfDayRoles: ['SCZG_USER', 'YYCZ_USER', 'XSCOACH_USER'],
})
const cleanersDoffingHistory = history('mod/KCG/fallingVeil/fallingVeilHistory', { aboveThree })

export const groupsDoffingPrediction = prediction('mod/XSZZ/fallingVeil/fallingVeilPredict', {
  history: groupsDoffingHistory,
  withWiping: true,
})
export const shiftsDoffingPrediction = prediction('mod/YZBZ/fallingVeil/fallingVeilPredict', {
  history: shiftsDoffingHistory,
  withWiping: true,
})
export const cleanersDoffingPrediction = prediction('mod/KCG/fallingVeil/fallingVeilPredict', {
  history: cleanersDoffingHistory,
  withWiping: true,
})

export const doffingAnalysis = definePage<'workStartTime'>('mod/YQZ/fallingVeil/fallingVeilAnalysis', {
  title: 'fallingVeil_module.analysisTitle',
  load: () => import('./pages/DoffingAnalysis.vue'),
})

// Pages about doffings that began before the bobbins were full

/** The query key `workDate` holds the start of a shift. */
export const doffingAnomalies = definePage<'workDate'>('mod/WXGDZ/fallingVeil/fallingVeilAnomaly', {
  title: 'fallingVeil_module.anomalies',
  load: () => import('./pages/DoffingAnomalies.vue'),
})
export const doffingAnomalyHistory = definePage<'workStartTime' | 'machineNo'>('mod/WXGDZ/fallingVeil/fallingVeilAnomalyHistory', {
  title: 'fallingVeil_module.anomalyHistory',
  load: () => import('./pages/DoffingAnomalyHistory.vue'),
})
