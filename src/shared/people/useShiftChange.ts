import { isForeman, pageAt, useAppFacade, type RoleCode } from '@/core'
import { t } from '@/texts'
import { worksInShifts, type AttendanceRecord } from './punches'

/** Leaders who change nobody's shifts. */
const without: RoleCode[] = ['XSWXDZ_USER', 'XSKCZZ_USER', 'YQZ_USER']

/** Leads to the page that changes the shifts of one employee; nothing for roles that have none. */
export function useShiftChange() {
  const { currentRole, navigateTo, showToast } = useAppFacade()
  const role = currentRole.value
  if (!role || without.includes(role)) return undefined

  /** Foremen get another page for people who work in shifts than for day workers. */
  const needsAttendance = isForeman(role)

  function changeShift(workCode: string, attendance: AttendanceRecord | null) {
    if (!workCode) return showToast(t('staffInfo.workCodeRequired'))
    if (needsAttendance) {
      navigateTo(pageAt<'mode' | 'workCode'>('mod/WXGDZ/shiftManagement/shiftManagement')!, {
        mode: worksInShifts(attendance) ? 'yz' : 'cb',
        workCode,
      })
    } else {
      navigateTo(pageAt<'workCode'>('mod/YZBZ/shiftManagement/shiftManagement')!, { workCode })
    }
  }
  return { needsAttendance, changeShift }
}
