import { NO_VALUE } from '@/core'
import type { Column } from '@/kit'
import { currentTime } from '@/platform'
import { t, type TextKey } from '@/texts'
import { doffsAt, type Anomaly, type Doffing, type NextDoffing } from '../api'

type Timed = Pick<NextDoffing, 'noilTime' | 'toldAt'>

/** The whole seconds until a doffing: 0 or less once it has begun, NaN if its time is unknown. */
const secondsToDoffing = (frame: Timed) => Math.floor((doffsAt(frame) - currentTime('seconds').getTime()) / 1000)

/**
 * Puts the frames whose doffing has begun behind the others, which keep the order of the response. The next response
 * has the times of their next doffings.
 */
export const nextFirst = <Frame extends Timed>(frames: readonly Frame[]): readonly Frame[] => [
  ...frames.filter(frame => !(secondsToDoffing(frame) <= 0)), ...frames.filter(frame => secondsToDoffing(frame) <= 0),
]

/** Returns the time until a doffing, such as "62分5秒后". The text counts down by itself. */
export function timeToDoffing(frame: Timed) {
  const seconds = secondsToDoffing(frame)
  if (!(seconds > 0)) return NO_VALUE
  const parts = { minutes: Math.floor(seconds / 60), seconds: seconds % 60 }
  return t(parts.seconds ? 'fallingVeil_module.afterFallingFormat' : 'fallingVeil_module.afterFallingFormat2', parts)
}

export const predictionColumns = (withWiping = true): Column<NextDoffing>[] => [
  { key: 'machineName', title: t('fallingVeil_module.machineNumber') },
  { key: 'noilTime', title: t('fallingVeil_module.predictTime'), format: timeToDoffing, prose: false },
  { key: 'wpStatusName', title: t('fallingVeil_module.wipingTime'), show: withWiping },
]

/** The past doffings of a frame. `aboveThree` is the heading for the minutes above three. */
export const doffingColumns = (aboveThree: TextKey): Column<Doffing>[] => [
  { key: 'startTime', title: t('fallingVeil_module.startTime'), time: 'M-d HH:mm:ss', sort: true },
  { key: 'endTime', title: t('fallingVeil_module.endTime'), time: 'HH:mm:ss', joins: true },
  { key: 'duration', title: t('fallingVeil_module.durationMinutes'), tone: ({ duration = 0 }) => duration > 3 && 'alarm' },
  { key: 'overThreeMinute', title: t(aboveThree) },
  { key: 'efficiencyLoss', title: t('fallingVeil_module.efficiencyLossPercent'), figure: { divisor: 0.01, precision: 2, suffix: '%' } },
]

const metres = { precision: 0, suffix: 'm' }

export const anomalyColumns = (): Column<Anomaly>[] => [
  { key: 'machineNo', title: t('fallingVeil_module.machineNumber'), sort: 'machine' },
  { key: 'timeStr', title: t('pushing_warning.occurrenceTime'), time: 'HH:mm:ss', sort: true },
  { key: 'standardLenYarn', title: t('fallingVeil_module.standardLength'), figure: metres },
  { key: 'currentLenYarn', title: t('fallingVeil_module.lastLength'), figure: metres, sort: true },
  { key: 'doffModeName', title: t('fallingVeil_module.manner') },
]
