/*
 * Chooses the columns for a list of faulty spindles by their kind. Lagging spindles are ranked by
 * their end breaks, while the other kinds are listed with the start, end and duration of the
 * fault.
 */
import { NO_VALUE } from '@/core'
import type { Column } from '@/kit'
import { t } from '@/texts'
import type { AbnormalSpindle } from '../api'
import { SpindleKind } from '../spindleKind'

/**
 * Rounds down before padding, so the fractions left by the divisions in `clockTime` vanish: 3725
 * seconds give 1.03, 2.08 and 5, written "01:02:05".
 */
const two = (number: number) => String(Math.floor(number)).padStart(2, '0')

/** Writes seconds as "01:02:05". */
const clockTime = (seconds: number) => [seconds / 3600, seconds / 60 % 60, seconds % 60].map(two).join(':')

/** The columns of a table with faulty spindles of one kind. The pages draw `rank` as a medal. */
export function spindleColumns(kind: SpindleKind, time = 'HH:mm:ss'): Column<AbnormalSpindle>[] {
  const number: Column<AbnormalSpindle> = { key: 'backwardDingCode', title: t('fineSpinningBreak.spindleNo') }
  if (kind === SpindleKind.lagging) return [
    { key: 'rank', title: t('fineSpinningBreak.rank') },
    number,
    { key: 'count', title: t('fineSpinningBreak.breakCount') },
  ]
  // Empty and weak-twist spindles share this list; `show` keeps the twist column for weak twist.
  return [
    { key: 'place', title: t('fineSpinningBreak.serialNo'), format: (_, place) => String(place) },
    number,
    { key: 'twistNum', title: t('fineSpinningBreak.twistDegree'), figure: { suffix: '+' }, show: kind === SpindleKind.weakTwist },
    { key: 'startTime', title: t('fineSpinningBreak.startTime'), time, sort: true },
    { key: 'endTime', title: t('fineSpinningBreak.endTime'), time },
    {
      key: 'duration',
      title: t('fineSpinningBreak.duration'),
      format: ({ duration }) => duration === undefined ? NO_VALUE : clockTime(duration),
      sort: true,
    },
  ]
}
