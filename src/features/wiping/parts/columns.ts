import dayjs from 'dayjs'
import { formatDuration, NO_VALUE, useSystemStore, workshopOf, workshops } from '@/core'
import { allProcesses, type Column, type ProcessChoice, type TickBoxes } from '@/kit'
import { stateColumn } from '@/shared/orders'
import { count, t } from '@/texts'
import { failed, isTailYarn, stateOf, type HandOver, type View, type WipingTask } from '../model'
import type { useWipingActions } from './useWipingActions'
import { processName, verdictText } from './words'

/**
 * The title of the column with the machines. Blowing machines are wiped line by line, so their column is called
 * "line". `ofUser` is the user's own process, which counts if the list shows all processes.
 */
function machineTitle(process?: ProcessChoice, ofUser?: string) {
  const chosen = process?.selected && process.selected !== allProcesses ? process.selected : ofUser
  return t(chosen === 'WP_BL' ? 'wiping.line' : 'machine')
}

const tailYarn = (isOne: boolean) => isOne && { text: t('wiping.tailYarn'), look: 'remark' as const }

const machineColumn = (title: string): Column<WipingTask> => ({
  key: 'machineNo',
  title,
  sort: 'machine',
  format: ({ machineNo }) => machineNo || NO_VALUE,
  badge: task => tailYarn(isTailYarn(task)),
})

const processColumn = (process?: ProcessChoice) => ({ title: t('alarm_module.process'), joins: true, show: !!process?.entries.length })

interface Options {
  view: View
  process?: ProcessChoice
  acts?: Pick<ReturnType<typeof useWipingActions>, 'start' | 'join'>
  /** Puts check boxes before the machines */
  boxes?: TickBoxes<WipingTask>
}

const byPlanDay = (one: WipingTask, other: WipingTask) => (one.planStartDate ?? '').localeCompare(other.planStartDate ?? '')

/**
 * The columns for wipings that can be started or joined: the machine, the planned day, the leader, and the state with
 * the viewer's action.
 */
export const orderColumns = ({ view, process, acts, boxes }: Options): Column<WipingTask>[] => [
  { ...machineColumn(machineTitle(process, view === 'watched' ? undefined : useSystemStore().sessionInfo?.processName)), ...boxes },
  { key: 'workProcedureName', value: processName, ...processColumn(process) },
  {
    key: 'planStartDate',
    title: t('wiping.planTime'),
    // The list of the user's own wipings has no words for the planned day.
    ...view === 'own' ? { time: 'MM-dd' } : { value: ({ statusDesc }) => statusDesc },
    sort: byPlanDay,
  },
  { key: 'teamLeaderStartTime', title: t('wiping_module.wipeCarStartTime'), time: true },
  { key: 'teamLeaderName', title: t('wiping.startedBy'), unit: t('wiping.leaderInBrackets'), width: 3.5, joins: true },
  stateColumn({ state: (task: WipingTask) => stateOf(task, view), acts }),
]

/** The duration of a wiping. Some back ends send only its start and end. */
const formatLength = ({ wipeCarDurationText, startTime, endTime }: WipingTask) =>
  formatDuration(wipeCarDurationText || (endTime && dayjs(endTime).diff(startTime, 'second')), 'hours')

/** The columns for finished wipings, with their start, end and duration. */
export const timeColumns = (process?: ProcessChoice): Column<WipingTask>[] => [
  {
    ...machineColumn(machineTitle(process)),
    // In a list of all processes, a remark names the process, since machines of several processes may have the same
    // number.
    badge: task =>
      [
        process?.selected === allProcesses ? { text: processName(task) ?? '', look: 'remark' as const } : [],
        tailYarn(isTailYarn(task)) || [],
      ].flat(),
  },
  { key: 'planStartDate', title: t('wiping.planDay'), time: 'MM-dd' },
  { key: 'startTime', title: t('home_repair_order.startTime'), time: 'MM-dd HH:mm:ss' },
  { key: 'endTime', title: t('endTime'), time: 'MM-dd HH:mm:ss', joins: true },
  { key: 'duration', title: t('wiping.duration'), format: formatLength, joins: true },
  stateColumn({ state: task => stateOf(task, 'past') }),
]

const verdict = (key: 'selfResult' | 'handoverResult', counted: 'selfCount' | 'handoverCount') => ({
  key,
  tone: (row: HandOver) => row[key] === failed && 'alarm' as const,
  badge: (row: HandOver) => (row[counted] ?? 0) > 1 && { text: count(row[counted], t('repair_module.timesUnit')), look: 'remark' as const },
  format: (row: HandOver) => verdictText(row[key]) || NO_VALUE,
})

/** The columns for wiped machines: the scores, the people who gave them, and the result. */
export function handOverColumns(process?: ProcessChoice): Column<HandOver>[] {
  const hasCoach = workshopOf(useSystemStore().currentRole) !== workshops.airConditioning
  const checker = hasCoach ? t('wiping.coach') : t('wiping.foreman')
  return [
    {
      key: 'machineNo',
      title: machineTitle(process),
      sort: 'machine',
      format: ({ machineNo }) => machineNo || NO_VALUE,
      badge: ({ processName }) => tailYarn(processName === 'WP_TailYarn'),
    },
    {
      key: 'process',
      value: ({ workProcedureId, process }) => processName({ workProcedureId, workProcedureName: process }),
      title: t('alarm_module.process'),
      joins: true,
    },
    { key: 'selfWorkName', title: t('staffing.teamLeader') },
    { ...verdict('selfResult', 'selfCount'), title: t('wiping.ownScore'), unit: t('wiping.leaderInBrackets'), joins: true },
    { key: 'handoverWorkName', title: checker },
    { ...verdict('handoverResult', 'handoverCount'), title: t('wiping.handOverScore'), unit: `(${checker})`, joins: true },
    { key: 'handoverTime', title: t('wiping.handOverTime'), time: true },
  ]
}
