import { formatDateTime, formatDuration, NO_VALUE, toSeconds } from '@/core'
import type { Column, Tile } from '@/kit'
import { count, t, type TextKey } from '@/texts'
import type { Analysis, AnalysisRow } from '../api'

/**
 * Tiles with the number of wipings in which a part of the work took longer than the standard. The last tile counts
 * the wipings with end breaks while the yarn was joined.
 */
export const overTiles = (analysis: Analysis): Tile[] => ([
  ['wiping_module.frontWipeCarTimeout', analysis.frontWipeCarTimeoutCount],
  ['wiping_module.joinTimeout', analysis.joinTimeoutCount],
  ['wiping_module.wipeCarTimeout', analysis.wipeCarTimeoutCount],
  ['wiping_module.joinTimeBreakNonZero', analysis.joinTimeHaveBreakCount],
] as [TextKey, number | undefined][]).map(([label, value]) => ({ label: t(label), value: value ?? 0, unit: t('wiping_module.unitCount') }))

type Part = 'frontWipeCarTime' | 'joinTime' | 'wipeCarTime'

const timeIn = (text: string | null | undefined) => text?.split(' ')[1] ?? NO_VALUE

/** Whether a part of a wiping took longer than the standard. Seconds count too, though the page shows only minutes. */
const isOver = (time: string | null | undefined, standard: string | null | undefined) =>
  !!time && !!standard && toSeconds(time) > toSeconds(standard)

/** The columns with the duration of each part of a wiping. Durations above the standard are red. */
export function analysisColumns(analysis: Analysis, { hasDay = false } = {}): Column<AnalysisRow>[] {
  const part = (key: Part, title: TextKey): Column<AnalysisRow> =>
    ({ key, title: t(title), format: row => formatDuration(row[key]), tone: row => isOver(row[key], analysis[key]) && 'alarm' })
  const byHand = (time: string | null | undefined, text: string) => time && { text: `${timeIn(time)} ${text}`, look: 'remark' as const }
  return [
    { key: 'machineNum', title: t('wiping_module.machineNumLabel'), sort: 'machine' },
    { key: 'date', title: t('date'), format: ({ date }) => count(formatDateTime(date, 'dd'), t('schedule.day')), sort: true, show: hasDay, joins: true },
    {
      key: 'startTime',
      title: t('wiping_module.wipeCarStartTime'),
      format: row => timeIn(row.startTime),
      width: 4,
      badge: row => byHand(row.teamLeaderStartTime, t('repair_module.manual')) || undefined,
    },
    {
      ...part('frontWipeCarTime', 'wiping_module.frontWipeCarDuration'),
      badge: row => byHand(row.completeTime, t('wiping.selfScored')) || undefined,
    },
    { ...part('joinTime', 'wiping_module.joinDuration'), joins: true },
    part('wipeCarTime', 'wiping_module.wipeCarDuration'),
    {
      key: 'joinTimeBreakCount',
      title: t('wiping_module.joinTimeBreakCount'),
      format: ({ joinTimeBreakCount }) => joinTimeBreakCount == null ? NO_VALUE : count(joinTimeBreakCount, t('ci')),
      joins: true,
      tone: row => (row.joinTimeBreakCount ?? 0) > 0 && 'alarm',
    },
    {
      key: 'comments',
      title: t('wiping_module.evaluationAndSuggestion'),
      format: ({ comments }) => comments?.length ? '' : NO_VALUE,
      badge: ({ comments }) => comments?.map(text =>
        text.includes('优秀') ? { text, tone: 'done' as const } : { text, look: 'remark' as const }),
      prose: true,
      width: 4.2,
    },
  ]
}
