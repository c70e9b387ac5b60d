/** What people do at machines, as leaders call it when they put somebody there. */
export interface Job {
  /** Its codes in the dictionary; wiping has two. */
  codes: string[]
  /** Who does it. */
  roles: string[]
  /** In production everybody has a share of a machine, and the shares of one add up to 1. */
  isShared?: true
}

const job = (codes: string, roles: string, isShared?: true): Job =>
  ({ codes: codes.split(' '), roles: roles.split(' ').map(role => `${role}_USER`), isShared })

export const jobs: Job[] = [
  job('Operate', 'XSDCG ZLDCG CSDCG BTDCG TJDCG JSDCG QHDCG SMDCG CPDBG', true),
  job('Doffing', 'XSHSG', true),
  job('Pushing', 'ZLTSG', true),
  job('Cleaning', 'XSCLEANER', true),
  job('Mechanical', 'XSWXG XSUPKEEP'),
  job('Wiping WipingWorker', 'XSKCG'),
  job('Electrical', 'DQWXG'),
  job('Upkeep', 'ZLWXG BCWXG QSLWXG KTWXG'),
]

export const jobBy = (code: unknown) => jobs.find(({ codes }) => codes.includes(String(code)))

/** Leaders know no name for what the others do at machines. */
const unnamed = new Map<string, Job>()

export function jobOfRole(role: string): Job {
  const known = jobs.find(({ roles }) => roles.includes(role)) ?? unnamed.get(role)
  if (known) return known
  unnamed.set(role, job(role, role.replace('_USER', '')))
  return unnamed.get(role)!
}

/** Those who run machines, and don't mend or clean them. */
export const operating = [jobOfRole('XSDCG_USER'), jobOfRole('LCDBG_USER')]
export const isOperator = ({ post }: { post: { roleCode: string } }) => operating.some(({ roles }) => roles.includes(post.roleCode))
