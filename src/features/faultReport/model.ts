import { airConditioningId, electricians, maintainersOf, workshops, type Id, type RoleCode, type SessionInfo, type Workshop } from '@/core'
import { asSent } from '@/texts'

/** A work process, or another kind of equipment, whose faults can be reported. */
export interface Equipment {
  id?: Id
  /** The full name, such as "细纱工序". */
  remark: string
}

/** Equipment that the back end doesn't list among the work processes. */
export const otherEquipment: Equipment[] = asSent([
  { id: airConditioningId, remark: '空调' },
  { remark: '空压机' },
  { id: 'WP_TailYarn', remark: '尾纱机' },
  { id: 'WP_TopRoller', remark: '皮辊复磨机' },
  { remark: '其他' },
])

/** Whether a neighbouring work process has machines with the same numbers. */
export const isSharedNumber = ({ remark }: Equipment) => /清花|抓棉/.test(remark)

export const hasMachines = ({ remark }: Equipment) => remark !== '空压机' && remark !== '其他'

const { airConditioning, carding, drawing, spinning, winding } = workshops
const staffOf = (workshop: Workshop) => [...maintainersOf(workshop), ...workshop.groupLeaders]

/** The equipment that users of each role report most often. The first matching row counts. */
const usual: { roles: readonly RoleCode[], named?: RegExp, reports: RegExp }[] = [
  { roles: staffOf(airConditioning), reports: /^空调$/ },
  { roles: ['CPDBG_USER'], reports: /打包/ },
  { roles: [...staffOf(winding), 'ZLDCG_USER', 'ZLTSG_USER', 'ZLTDG_USER'], reports: /络筒/ },
  {
    roles: [
      ...staffOf(spinning), ...electricians, 'XSDCG_USER', 'XSKCG_USER', 'XSHSG_USER', 'XSUPKEEP_USER', 'YZBZ_USER', 'SCZG_USER',
      'YYCZ_USER', 'YQZ_USER', 'XSWXDZ_USER', 'XSKCZZ_USER', 'XSTDG_USER', 'XSCLEANER_USER', 'WORKSHOPCLEANER_USER', 'SCWNG_USER',
    ],
    reports: /细纱/,
  },
  { roles: ['JBCZZ_USER'], reports: /预并/ }, // This role leads the first half of the drawing workshop.
  { roles: [...staffOf(drawing), 'CSDCG_USER'], reports: /粗纱/ },
  { roles: ['TJDCG_USER'], reports: /^条并卷(工序)?$/ },
  { roles: ['JSDCG_USER'], reports: /^精梳(工序)?$/ },
  { roles: ['SMDCG_USER'], reports: /^梳棉(工序)?$/ },
  { roles: ['LCDBG_USER'], reports: /^辅机设备(工序)?$/ },
  { roles: [...staffOf(carding), 'QHDCG_USER'], reports: /^清花(工序)?$/ },
  { roles: ['BTDCG_USER'], named: /头并|并条/, reports: /预并/ },
  { roles: ['BTDCG_USER'], named: /末并/, reports: /末并/ },
  { roles: ['CXLDD_USER'], reports: /^尾纱机$/ },
  { roles: ['PKZZG_USER'], reports: /^皮辊复磨机$/ },
]

export function usualEquipment(all: readonly Equipment[], roles: SessionInfo['roleList']): Equipment | undefined {
  const line = usual.find(({ roles: ofLine, named }) => {
    const role = roles.find(({ roleCode }) => ofLine.some(role => role === roleCode))
    return role && (!named || named.test(role.roleName))
  })
  return line && all.find(({ remark }) => line.reports.test(remark))
}
