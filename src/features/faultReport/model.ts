import type { SessionInfo } from '@/core'
import { asSent } from '@/texts'

/** A work process, or another kind of plant, whose machines can break. */
export interface Equipment {
  id?: string
  /** Such as "细纱工序" */
  remark: string
}

/** What the back end doesn't count among the work processes. */
export const otherEquipment: Equipment[] = asSent([
  { id: 'A98A4838-B09E-4428-B41A-6E385160708E', remark: '空调' },
  { remark: '空压机' },
  { id: 'WP_TailYarn', remark: '尾纱机' },
  { id: 'WP_TopRoller', remark: '皮辊复磨机' },
  { remark: '其他' },
])

export const hasMachines = ({ remark }: Equipment) => remark !== '空压机' && remark !== '其他'

/** Whose machines people of a role mostly report; the first line that fits counts. */
const usual: { roles: string, named?: RegExp, reports: RegExp }[] = [
  { roles: 'KTGDZ KTWXG', reports: /^空调$/ },
  { roles: 'CPDBG', reports: /打包/ },
  { roles: 'ZLDCG ZLWXG ZLGDZ ZLZZ ZLTSG ZLTDG ZLCOACH', reports: /络筒/ },
  {
    roles: 'XSDCG XSWXG DQWXG XSKCG XSHSG XSUPKEEP XSZZ YZBZ XSCOACH SCZG YYCZ YQZ XSGDZ XSWXDZ ELEFOREMAN XSKCZZ XSTDG '
      + 'XSCLEANER WORKSHOPCLEANER SCWNG',
    reports: /细纱/,
  },
  { roles: 'CSDCG BCWXG BCZZ BCGDZ BCCOACH', reports: /粗纱/ },
  { roles: 'TJDCG', reports: /^条并卷工序$/ },
  { roles: 'JBCZZ', reports: /预并/ },
  { roles: 'JSDCG', reports: /^精梳工序$/ },
  { roles: 'SMDCG', reports: /^梳棉工序$/ },
  { roles: 'LCDBG', reports: /^辅机设备工序$/ },
  { roles: 'QSLZZ QSLGDZ QSLJL QSLWXG QHDCG', reports: /^清花工序$/ },
  { roles: 'BTDCG', named: /头并|并条/, reports: /预并/ },
  { roles: 'BTDCG', named: /末并/, reports: /末并/ },
  { roles: 'CXLDD', reports: /^尾纱机$/ },
  { roles: 'PKZZG', reports: /^皮辊复磨机$/ },
]

export function usualEquipment(all: readonly Equipment[], roles: SessionInfo['roleList']): Equipment | undefined {
  const line = usual.find(({ roles: codes, named }) => {
    const role = roles.find(({ roleCode }) => codes.split(' ').includes(roleCode.replace(/_USER$/, '')))
    return role && (!named || named.test(role.roleName))
  })
  return line && all.find(({ remark }) => line.reports.test(remark))
}
