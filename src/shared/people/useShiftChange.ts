import { isForeman, pageAt, useAppFacade, type RoleCode } from '@/core'
import { t } from '@/texts'
import { worksInShifts, type AttendanceRecord } from './punches'

/** Leaders who can't change shifts. */
const rolesWithoutShiftChange: RoleCode[] = ['XSWXDZ_USER', 'XSKCZZ_USER', 'YQZ_USER']

/** Returns a function that opens the page for changing an employee's shifts. Undefined for roles without such a page. */
export function useShiftChange() {
  const { currentRole, navigateTo, showToast } = useAppFacade()
  const role = currentRole.value
  if (!role || rolesWithoutShiftChange.includes(role)) return undefined

  /** Whether the employee's attendance must be known first: foremen have different pages for shift workers and day workers. */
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
