/*
 * Gathers what a table of stops needs: a period that can be changed, the rows loaded for it and
 * the columns that show them. The period feeds the key of the load, together with the factory code
 * of the session.
 */
import { useSystemStore } from '@/core'
import { useLoad, usePeriod, type Column } from '@/kit'
import { t } from '@/texts'
import { getRovingStops, type FrameStops } from '../api'

/** The stops of the roving frames of the user's mill in a shift. */
export function useRovingStops(asked?: string) {
  const system = useSystemStore()
  const shift = usePeriod(system.currentRole === 'CSDCG_USER' ? 'shift' : 'halfDay', { asked })
  const load = useLoad({
    // While the period has no `params`, the key is falsy as well, so no request is described with
    // missing times.
    key: () =>
      shift.params && {
        factoryCode: system.sessionInfo?.factoryCode,
        shiftStartTime: shift.params.planStartTimeX,
        shiftEndTime: shift.params.planEndTimeX,
      },
    load: getRovingStops,
    empty: [],
  })

  // A '-' becomes null instead of a count, while 0 stays 0.
  const times = (key: keyof FrameStops, title: string): Column<FrameStops> =>
    ({ key, title, unit: `(${t('alarm_module.times')})`, value: row => row[key] === '-' ? null : row[key], sort: true })
  const columns: Column<FrameStops>[] = [
    { key: 'machineNo', title: t('rovingBreak.machine'), sort: 'machine' },
    times('brokenYarnStopCount', t('rovingBreak.brokenYarnStop')),
    times('brokenBarStop', t('rovingBreak.brokenBarStop')),
    times('protectiveStop', t('rovingBreak.protectiveStop')),
    times('faultStop', t('rovingBreak.faultStop')),
  ]
  return { shift, load, columns }
}
