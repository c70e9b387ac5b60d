/*
 * Builds the columns for tables of spinning frames. `breakColumns` makes a named set from which
 * callers pick, and `frameColumns` picks and orders the usual ones. The caller's `open` callback
 * travels through both into the tap of the columns that have a page of spindles.
 */
import { displayValue, NO_VALUE } from '@/core'
import type { Column } from '@/kit'
import { count, t, type TextKey } from '@/texts'
import type { FrameBreaks } from '../api'
import { emptySpindles, laggingSpindles, startBreaks, weakTwistSpindles } from '../routes'

export type SpindlePage = typeof startBreaks

/**
 * The alarm tone starts above this number: 10 broken ends have no tone, 11 do.
 */
const tooMany = 10
/**
 * A side without a figure counts as 0, so 7 on the left and nothing on the right give 7.
 */
const ofBothSides = ({ leftBreakCount, rightBreakCount }: FrameBreaks) => (leftBreakCount ?? 0) + (rightBreakCount ?? 0)

/** The columns of tables about spinning frames. A tap on a number of spindles opens the list of these spindles. */
export function breakColumns(open?: (page: SpindlePage, frame: FrameBreaks) => void) {
  // `tap` stays undefined unless both a page and `open` are given, so a table without `open` has
  // no tappable numbers.
  const figure = (key: keyof FrameBreaks, title: TextKey, page?: SpindlePage): Column<FrameBreaks> =>
    ({ key, title: t(title), sort: true, tap: page && open && (frame => open(page, frame)) })

  return {
    machine: { key: 'machineNum', title: t('fineSpinningBreak.machine'), sort: 'machine' },
    realtime: {
      ...figure('totalBreakCount', 'fineSpinningBreak.realtimeBreak'),
      tone: frame => (frame.totalBreakCount ?? 0) > tooMany && 'alarm',
    },
    realtimeBySide: {
      ...figure('totalBreakCount', 'fineSpinningBreak.realtimeBreak'),
      unit: '(L/R)',
      value: ofBothSides,
      // The cell shows the sides apart, such as "7 / 5", while `value` and the tone use their sum,
      // 12.
      format: frame => `${displayValue(frame.leftBreakCount)} / ${displayValue(frame.rightBreakCount)}`,
      tone: frame => ofBothSides(frame) > tooMany && 'alarm',
    },
    shift: figure('breakCount', 'fineSpinningBreak.shiftBreak'),
    atChange: figure('changeYarnBreakCount', 'fineSpinningBreak.doffingBreak'),
    start: figure('startBreakCount', 'fineSpinningBreak.startBreak', startBreaks),
    empty: figure('emptyDingCount', 'fineSpinningBreak.emptySpindle', emptySpindles),
    lagging: figure('behindDingCount', 'fineSpinningBreak.laggingSpindle', laggingSpindles),
    weakTwist: figure('weakTwistDingCount', 'fineSpinningBreak.weakTwistSpindle', weakTwistSpindles),
    wiped: {
      key: 'lastWipDay',
      title: t('fineSpinningBreak.lastWipeTime'),
      prose: false,
      // The loose comparison catches both null and undefined, but lets 0 through, so a frame wiped
      // today still shows a number of days.
      format: ({ lastWipDay }) => lastWipDay == null ? NO_VALUE : count(lastWipDay, t('home_fine_spinning_break.daysAgo')),
    },
    track: figure('trackNum', 'fineSpinningBreak.trackNumber'),
  } satisfies Record<string, Column<FrameBreaks>>
}

/** The columns that most roles see, in their order. */
export function frameColumns(open?: Parameters<typeof breakColumns>[0]): Column<FrameBreaks>[] {
  const { machine, realtimeBySide, shift, start, empty, lagging, weakTwist, wiped } = breakColumns(open)
  // Copies `wiped` to make it sortable here, because `breakColumns` leaves it without `sort`.
  return [machine, realtimeBySide, shift, start, empty, lagging, weakTwist, { ...wiped, sort: true }]
}

/** Sorts frames by their number of broken ends, the highest number first. */
export const worstFirst = { order: 'totalBreakCount desc', taps: 'downUpOff' } as const
