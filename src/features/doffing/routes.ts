import { definePage } from '@/core'

export const doffingHistory = definePage<'workStartTime'>('mod/fallingVeil/fallingVeilHistory', { title: 'fallingVeilHistory' })
export const doffingPrediction = definePage<'workStartTime'>('mod/fallingVeil/fallingVeilPredict', { title: 'fallingVeilPredict' })
