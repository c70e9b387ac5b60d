/*
 * Prepares the warnings of one shift in one mill for display: the choice of mill and shift, the
 * loading and the columns of the table. The choices make up the key of the load, and that key is
 * what getParameterAlarms receives.
 */
import { useSystemStore } from '@/core'
import { shiftRemark, useLoad, usePeriod, useMill, type Column } from '@/kit'
import { phrase, t } from '@/texts'
import { getParameterAlarms, type ParameterAlarm } from '../api'
import { dayAndTime } from './dayAndTime'

/** The warnings about values out of range in a mill, such as the air temperature, in a shift. */
export function useParameterWarnings(asked: { shiftSchedule?: string, factoryCode?: string } = {}) {
  const own = useSystemStore().sessionInfo?.factoryCode ?? ''
  const mill = useMill({ asked: asked.factoryCode })
  const shift = usePeriod('halfDay', { asked: asked.shiftSchedule })
  const load = useLoad({
    // There is no key until both choices have their parameters. The code of the mill comes last,
    // so it wins over one from the spread: the selected mill, or else the user's own.
    key: () => shift.params && mill.params && { ...shift.params, factoryCode: mill.selected ?? own },
    load: getParameterAlarms,
    empty: [],
  })

  const orSpindle = (title: string) => `${t('home_warning.spindle')}/${title}`
  const columns: Column<ParameterAlarm>[] = [
    { key: 'processLocName', title: t('home_warning.procedureLo') },
    { key: 'machineNo', title: t('home_warning.machine'), joins: true },
    { key: 'setValue', title: orSpindle(t('home_warning.setValue')) },
    {
      key: 'realValue',
      title: orSpindle(t('home_warning.realValue')),
      // The value stands out as long as the warning has no end.
      tone: ({ alarmEndTime }) => (alarmEndTime ? 'waiting' : 'alarm'),
      joins: true,
    },
    { key: 'alarmInfo', title: t('home_warning.content') },
    { key: 'alarmStartTime', title: phrase(t('home_warning.occurrence'), t('home_warning.time')), time: 'HH:mm', sort: true, badge: shiftRemark },
    {
      key: 'alarmEndTime',
      title: t('home_warning.recoverTime'),
      format: ({ alarmEndTime }) => dayAndTime(alarmEndTime),
      sort: true,
      joins: true,
    },
  ]
  return { mill, shift, load, columns }
}
