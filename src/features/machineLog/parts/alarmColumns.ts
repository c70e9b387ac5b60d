import { displayText, formatDuration, toSeconds, useSystemStore, type RoleCode } from '@/core'
import { findAmbiguity, processText, shiftRemark, type Column } from '@/kit'
import { t } from '@/texts'
import type { Alarm } from '../api'

/**
 * Roles whose lists mix several kinds of machines with the same numbers. A letter after the number tells the kinds
 * apart, such as 1抓 and 1开.
 */
const ofSeveralKinds: readonly (RoleCode | null)[] = ['QSLZZ_USER', 'QHDCG_USER']

const withKind = ({ machineName, machineFullName }: Alarm) => machineName && machineName + (machineFullName?.split('号')[1]?.[0] ?? '')

/** The duration as the back end has written it. In Uyghur its Chinese units are translated. */
const durationOf = ({ durationTime }: Alarm) =>
  durationTime && /[天时分秒]/.test(durationTime) ? formatDuration(durationTime) : displayText(durationTime)

/** The duration in seconds. An alarm without a duration counts as 0. */
const secondsOf = ({ durationTime }: Alarm) => toSeconds(durationTime) || 0

export function alarmColumns({ sort = false } = {}): Column<Alarm>[] {
  const role = useSystemStore().currentRole
  return [
    { key: 'machineName', title: t('alarm_module.machine'), value: ofSeveralKinds.includes(role) ? withKind : undefined, sort: sort && 'machine' },
    {
      key: 'processName',
      title: t('alarm_module.process'),
      value: ({ processName }) => processText(processName),
      show: (alarms, tabs) => findAmbiguity(alarms.map(alarm => ({ workProcedureName: alarm.processName })), tabs).process,
      sort,
      joins: true,
    },
    { key: 'alarmName', title: t('alarm_module.alarm'), sort },
    { key: 'startTime', title: t('alarm_module.startTime'), time: 'HH:mm:ss', sort },
    {
      key: 'durationTime',
      title: t('alarm_module.duration'),
      format: durationOf,
      sort: sort && ((one, other) => secondsOf(one) - secondsOf(other)),
      joins: true,
    },
    {
      key: 'restored',
      title: t('alarm_module.isRecovered'),
      tone: ({ isRestore }) => isRestore === 0 && 'alarm',
      badge: alarm => [
        alarm.isRestore === 1 ? { text: t('yes'), tone: 'done' } : { text: t('no'), tone: alarm.isRestore === 0 ? 'alarm' : undefined },
        ...shiftRemark(alarm),
      ],
      stays: true,
    },
  ]
}
