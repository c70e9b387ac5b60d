import { pageAt, useAppFacade, type RoleCode } from '@/core'
import { t } from '@/texts'
import { worksInShifts, type AttendanceRecord } from './punches'

const without: RoleCode[] = ['XSWXDZ_USER', 'XSKCZZ_USER', 'YQZ_USER']
/** Those who lead the workers on the maintenance side. */
const foremen: RoleCode[] = ['XSGDZ_USER', 'ZLGDZ_USER', 'BCGDZ_USER', 'QSLGDZ_USER', 'KTGDZ_USER']

/** Leads to the page that changes the shifts of one employee; nothing for roles that have none. */
export function useShiftChange() {
  const { currentRole, navigateTo, showToast } = useAppFacade()
  const role = currentRole.value
  if (!role || without.includes(role)) return undefined

  /** Where it leads depends on how the employee works. */
  const needsAttendance = foremen.includes(role)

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
