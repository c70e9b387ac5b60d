import { definePage } from '@/core'

export const doffingHistory = definePage<'workStartTime'>('mod/fallingVeil/fallingVeilHistory', { title: 'fallingVeilHistory' })
export const doffingPrediction = definePage<'workStartTime'>('mod/fallingVeil/fallingVeilPredict', { title: 'fallingVeilPredict' })
export const doffingAnalysis = definePage<'workStartTime'>('mod/YQZ/fallingVeil/fallingVeilAnalysis', { title: 'fallingVeil_module.analysisTitle' })
