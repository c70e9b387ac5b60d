/** A post in the mills, such as spinning operator, and the role of these people in the app. */
export interface Post {
  roleCode: string
  name: string
  /** Name of the role, if it differs from the name of the post. */
  roleName?: string
  department: string
  /** Code of the work process whose machines people with this post run, repair or clean. */
  process: string
  /** `day` for day workers, `groups` for people in the three shift groups, who work around the clock. */
  shift: 'day' | 'groups'
  /** Number of people with this post in each mill. For posts in shift groups, the number in each group. */
  headcount: number
  /** Role codes of the people whom this post leads. */
  leads?: string[]
  /** Whether people with this post can see the lists of the whole mill, although they lead nobody. */
  canSeeMill?: true
  /** Whether people with this post work for all mills of the park. */
  isParkwide?: true
  /** The job type in request paths, if it isn't the short form of the role. */
  job?: string
}

export const posts: Post[] = []

const codeOf = (role: string) => (role === 'SUPPORT_ADMIN' ? role : `${role}_USER`)

function department(name: string, process: string, rows: Record<string, Omit<Post, 'roleCode' | 'department' | 'process'>>) {
  for (const [role, row] of Object.entries(rows))
    posts.push({ ...row, roleCode: codeOf(role), department: name, process, leads: row.leads?.map(codeOf) })
}

department('园区办公室', 'WP_Spinning', {
  YQZ: { name: '园区总经理', shift: 'day', headcount: 1, isParkwide: true, leads: ['YYCZ', 'SYZG', 'PKGDZ', 'SUPPORT_ADMIN'] },
  SUPPORT_ADMIN: { name: '系统支持', shift: 'day', headcount: 2, isParkwide: true },
})

department('运营部', 'WP_Spinning', {
  YYCZ: {
    name: '运营厂长',
    shift: 'day',
    headcount: 1,
    leads: ['SCZG', 'YZBZ', 'TJWY', 'XSGDZ', 'ZLGDZ', 'BCGDZ', 'QSLGDZ', 'ELEFOREMAN', 'KTGDZ', 'CXLDD'],
  },
  SCZG: { name: '生产主管', shift: 'day', headcount: 1, leads: ['YZBZ', 'TJWY'] },
  YZBZ: {
    name: '运转班长',
    shift: 'groups',
    headcount: 1,
    leads: ['XSZZ', 'ZLZZ', 'BCZZ', 'JBCZZ', 'QSLZZ', 'XSCOACH', 'ZLCOACH', 'BCCOACH', 'QSLJL', 'SCWNG'],
  },
  TJWY: { name: '统计文员', shift: 'groups', headcount: 1, canSeeMill: true },
  SCWNG: { name: '生产万能工', shift: 'groups', headcount: 1 },
  WORKSHOPCLEANER: { name: '车间清洁工', shift: 'day', headcount: 4 },
})

department('细纱车间', 'WP_Spinning', {
  XSGDZ: { name: '细纱工段长', shift: 'day', headcount: 1, leads: ['XSWXDZ', 'XSKCZZ', 'XSUPKEEP', 'WORKSHOPCLEANER'] },
  XSWXDZ: { name: '细纱维修队长', shift: 'day', headcount: 1, leads: ['XSWXG'] },
  XSWXG: { name: '细纱维修工', shift: 'groups', headcount: 3 },
  XSKCZZ: { name: '揩车组长', shift: 'day', headcount: 1, leads: ['XSKCG'] },
  XSKCG: { name: '细纱揩车工', shift: 'day', headcount: 8 },
  XSUPKEEP: { name: '细纱保养工', shift: 'day', headcount: 6 },
  XSZZ: { name: '细纱组长', shift: 'groups', headcount: 1, leads: ['XSDCG', 'XSHSG', 'XSCLEANER', 'XSTDG', 'NEW'] },
  XSCOACH: { name: '细纱教练', shift: 'groups', headcount: 1, leads: ['XSCLEANER', 'NEW'] },
  XSDCG: { name: '细纱挡车工', shift: 'groups', headcount: 14 },
  XSHSG: { name: '细纱换纱工', shift: 'day', headcount: 10 },
  XSCLEANER: { name: '细纱清洁工', shift: 'day', headcount: 8 },
  XSTDG: { name: '细纱推地工', shift: 'groups', headcount: 2 },
  NEW: { name: '新员工', shift: 'groups', headcount: 4 },
})

department('自络车间', 'WP_Winding', {
  ZLGDZ: { name: '自络工段长', shift: 'day', headcount: 1, leads: ['ZLWXG'] },
  ZLWXG: { name: '自络维修工', shift: 'groups', headcount: 2 },
  ZLZZ: { name: '自络组长', shift: 'groups', headcount: 1, leads: ['ZLDCG', 'ZLTSG', 'ZLTDG', 'CPDBG'] },
  ZLCOACH: { name: '自络教练', shift: 'groups', headcount: 1, leads: ['ZLDCG'] },
  ZLDCG: { name: '自络挡车工', shift: 'groups', headcount: 10 },
  ZLTSG: { name: '推管、纱工', shift: 'groups', headcount: 4 },
  ZLTDG: { name: '自络推地工', shift: 'groups', headcount: 1 },
})
department('自络车间', 'WP_Package', {
  CPDBG: { name: '成品打包工', shift: 'groups', headcount: 3 },
})

department('并粗车间', 'WP_Roving', {
  BCGDZ: { name: '并粗工段长', shift: 'day', headcount: 1, leads: ['BCWXG'] },
  BCWXG: { name: '并粗维修工', shift: 'groups', headcount: 2 },
  BCZZ: { name: '并粗组长', shift: 'groups', headcount: 1, leads: ['CSDCG', 'BTDCG'] },
  BCCOACH: { name: '并粗教练', shift: 'groups', headcount: 1, leads: ['CSDCG', 'BTDCG'] },
  CSDCG: { name: '粗纱挡车工', shift: 'groups', headcount: 5 },
  CXLDD: { name: '粗细联调度', shift: 'day', headcount: 1 },
})
department('并粗车间', 'WP_EndDraw', { BTDCG: { name: '末并挡车工', shift: 'groups', headcount: 3 } })
department('并粗车间', 'WP_PreDraw', {
  BTDCG: { name: '预并挡车工', roleName: '头并挡车工', shift: 'groups', headcount: 2 },
  JBCZZ: { name: '精并粗组长', shift: 'groups', headcount: 1, leads: ['TJDCG', 'JSDCG'] },
})
department('并粗车间', 'WP_Lap', { TJDCG: { name: '条卷挡车工', shift: 'groups', headcount: 1 } })
department('并粗车间', 'WP_Combing', { JSDCG: { name: '精梳挡车工', shift: 'groups', headcount: 2 } })

department('清梳联车间', 'WP_BL', {
  QSLGDZ: { name: '清梳联工段长', shift: 'day', headcount: 1, leads: ['QSLWXG'] },
  QSLWXG: { name: '清梳联维修工', shift: 'groups', headcount: 2 },
  QSLZZ: { name: '清梳联组长', shift: 'groups', headcount: 1, leads: ['QHDCG', 'SMDCG', 'LCDBG'] },
  QSLJL: { name: '清梳联教练', shift: 'groups', headcount: 1, leads: ['QHDCG', 'SMDCG'] },
})
department('清梳联车间', 'WP_BP', { QHDCG: { name: '清花挡车工', shift: 'groups', headcount: 1 } })
department('清梳联车间', 'WP_Card', { SMDCG: { name: '梳棉挡车工', shift: 'groups', headcount: 4 } })
department('清梳联车间', 'WP_Auxiliary', { LCDBG: { name: '滤尘打包工', shift: 'groups', headcount: 1 } })

department('电气工段', 'WP_Spinning', {
  ELEFOREMAN: { name: '电气工段长', shift: 'day', headcount: 1, leads: ['DQWXG'], job: 'DQWXGDZ' },
  DQWXG: { name: '电气维修工', shift: 'groups', headcount: 2 },
})
department('空调工段', 'WP_AirConditioner', {
  KTGDZ: { name: '空调工段长', shift: 'day', headcount: 1, leads: ['KTWXG'] },
  KTWXG: { name: '空调维修工', shift: 'groups', headcount: 1 },
})

department('皮辊室', 'WP_TopRoller', {
  PKGDZ: { name: '皮辊工段长', shift: 'day', headcount: 1, isParkwide: true, leads: ['PKZZG', 'PKKXG'] },
  PKZZG: { name: '皮辊制作工', shift: 'groups', headcount: 2, isParkwide: true },
  PKKXG: { name: '皮辊快修工', shift: 'groups', headcount: 2, isParkwide: true },
})
department('试验室', 'WP_Spinning', {
  SYZG: { name: '试验主管', shift: 'groups', headcount: 1, isParkwide: true, leads: ['SYSZZ'] },
  SYSZZ: { name: '试验组长', shift: 'groups', headcount: 1, isParkwide: true, leads: ['SYY'] },
  SYY: { name: '试验员', shift: 'groups', headcount: 3, isParkwide: true },
})
