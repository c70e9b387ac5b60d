/*
 * Builds the columns of two tables, one for roving changes and one for the intervals of frames.
 * Sort keys and texts come from the model. Passing `actions` does two things at once: it makes
 * `stateBadges` return badges with actions, and it supplies the functions that those actions call.
 */
import { NO_VALUE } from '@/core'
import { shiftRemark, type Column } from '@/kit'
import { stateColumn } from '@/shared/orders'
import { locale, t } from '@/texts'
import type { FrameIntervals } from '../api'
import { byLateness, byLayers, byTime, byTrack, compareStates, lateness, stateBadges, stateOf, type RovingChange } from '../model'
import type { RovingActions } from './useRovingActions'

/** The columns for roving changes. Without `actions`, the user can't start or join changes in the table. */
export const changeColumns = (actions?: Pick<RovingActions, 'start' | 'join'>): Column<RovingChange>[] => [
  { key: 'machineNo', title: t('roving_change.frame'), sort: 'machine' },
  { key: 'trackNo', title: t('fineSpinningBreak.trackNumber'), value: byTrack, format: ({ trackNo }) => trackNo || NO_VALUE, sort: true, joins: true },
  { key: 'remainingDateTime', title: t('roving_change.predicted'), time: 'HH:mm', sort: (one, other) => byTime(one) - byTime(other) },
  {
    key: 'timeOutMinute', title: t('careOrder.status.overdue'), value: byLateness, format: lateness, sort: true,
    // A change that was completed late still has a delay, so its cell keeps the alarm tone, but
    // `marksRow` limits the mark on the row to open changes.
    tone: change => lateness(change) !== NO_VALUE && 'alarm', marksRow: change => stateOf(change) !== 'completed', width: 3.2, joins: true,
  },
  {
    key: 'coarseYarnLayer',
    title: t('roving_change.layers'),
    // Frames without a layer text get the key Infinity, and Infinity - Infinity is NaN, so equal
    // keys must give 0 before the subtraction.
    sort: (one, other) => byLayers(one) === byLayers(other) ? 0 : byLayers(one) - byLayers(other),
  },
  { key: 'startUser', title: t('roving_change.starter'), prose: false },
  {
    ...stateColumn({ state: change => [...stateBadges(change, !actions), ...shiftRemark(change)], acts: actions }),
    sort: compareStates,
    joins: true,
  },
]

const columnsOfIntervals = 8

export const intervalColumns = (sort = false): Column<FrameIntervals>[] => [
  { key: 'machineNo', title: t('home_module.machine'), sort: sort && 'machine' },
  ...Array.from({ length: columnsOfIntervals }, (_, place): Column<FrameIntervals> => ({
    key: `interval${place}`,
    title: t('roving_change.interval', { place: place + 1 }),
    unit: t('home_module.hour'),
    value: ({ intervals }) => intervals?.[place]?.value,
    // Only a flag of exactly `true` raises the alarm. A frame with fewer intervals than columns
    // leaves the remaining cells without value and tone.
    tone: ({ intervals }) => intervals?.[place]?.flag === true && 'alarm',
    // The Chinese headings are short, so narrow columns show all intervals without scrolling.
    width: locale.value === 'zh-CN' ? 1.95 : undefined,
    sort,
  })),
]
