/** The roles that the app knows. Each but `SUPPORT_ADMIN` has a home page of its own. */
export const knownRoles = [
  'XSDCG_USER', 'XSWXG_USER', 'DQWXG_USER', 'XSZZ_USER', 'YZBZ_USER', 'XSCOACH_USER', 'SCZG_USER', 'YYCZ_USER',
  'YQZ_USER', 'XSWXDZ_USER', 'XSGDZ_USER', 'ELEFOREMAN_USER', 'XSKCG_USER', 'XSKCZZ_USER', 'XSHSG_USER',
  'XSUPKEEP_USER', 'SUPPORT_ADMIN', 'XSCLEANER_USER', 'WORKSHOPCLEANER_USER', 'ZLDCG_USER', 'ZLZZ_USER',
  'ZLWXG_USER', 'ZLGDZ_USER', 'ZLTSG_USER', 'ZLCOACH_USER', 'CPDBG_USER', 'ZLTDG_USER', 'CXLDD_USER', 'BCWXG_USER',
  'BCZZ_USER', 'CSDCG_USER', 'BTDCG_USER', 'BCGDZ_USER', 'BCCOACH_USER', 'JBCZZ_USER', 'QSLZZ_USER', 'NEW_USER',
  'TJDCG_USER', 'SMDCG_USER', 'QSLGDZ_USER', 'QSLWXG_USER', 'QSLJL_USER', 'QHDCG_USER', 'LCDBG_USER', 'JSDCG_USER',
  'XSTDG_USER', 'SCWNG_USER', 'PKZZG_USER', 'PKKXG_USER', 'KTGDZ_USER', 'KTWXG_USER', 'TJWY_USER', 'SYY_USER',
  'SYSZZ_USER', 'SYZG_USER', 'PKGDZ_USER',
] as const

export type RoleCode = typeof knownRoles[number]

declare const unknownRole: unique symbol
/** The code of any other role. Its own type lets the compiler refuse a misspelt role in a comparison. */
export type OtherRole = string & { [unknownRole]: true }

export const isKnownRole = (code: string): code is RoleCode => (knownRoles as readonly string[]).includes(code)
