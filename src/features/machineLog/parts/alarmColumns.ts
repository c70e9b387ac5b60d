import { useSystemStore, type RoleCode } from '@/core'
import { processText, type Column } from '@/kit'
import { t } from '@/texts'
import type { Alarm } from '../api'

/**
 * Roles whose lists mix several kinds of machines with the same numbers. A letter after the number tells the kinds
 * apart, such as 1抓 and 1开.
 */
const ofSeveralKinds: readonly (RoleCode | null)[] = ['QSLZZ_USER', 'QHDCG_USER']

const withKind = ({ machineName, machineFullName }: Alarm) => machineName && machineName + (machineFullName?.split('号')[1]?.[0] ?? '')

/** Returns the columns of a list of alarms. With `sort` "server" the back end sorts the list. */
export function alarmColumns(sort?: 'server'): Column<Alarm>[] {
  const role = useSystemStore().currentRole
  return [
    { key: 'machineName', title: t('alarm_module.machine'), value: ofSeveralKinds.includes(role) ? withKind : undefined, sort },
    {
      key: 'processName',
      title: t('alarm_module.process'),
      value: ({ processName }) => processText(processName),
      show: alarms => new Set(alarms.map(({ processName }) => processName)).size > 1,
      sort,
      joins: true,
    },
    { key: 'alarmName', title: t('alarm_module.alarm'), sort },
    { key: 'startTime', title: t('alarm_module.startTime'), time: 'HH:mm:ss', sort },
    { key: 'durationTime', title: t('alarm_module.duration'), sort, joins: true },
    {
      key: 'restored',
      title: t('alarm_module.isRecovered'),
      badge: ({ isRestore, earlierShift }) => [
        isRestore === 1 ? { text: t('yes'), tone: 'done' as const } : { text: t('no'), tone: isRestore === 0 ? 'alarm' as const : undefined },
        earlierShift ? { text: earlierShift, look: 'remark' as const } : [],
      ].flat(),
      stays: true,
    },
  ]
}
