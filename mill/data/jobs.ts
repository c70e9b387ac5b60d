/** A kind of work at machines, by the names that leaders use in the allocation. */
export interface Job {
  /** Codes in the dictionary. Wiping has two. */
  codes: string[]
  /** Role codes of the people who do this job. */
  roles: string[]
  /** Whether people share machines: the shares of one machine add up to 1. */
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

/** Jobs that the allocation has no name for. */
const unnamed = new Map<string, Job>()

export function jobOfRole(role: string): Job {
  const known = jobs.find(({ roles }) => roles.includes(role)) ?? unnamed.get(role)
  if (known) return known
  unnamed.set(role, job(role, role.replace('_USER', '')))
  return unnamed.get(role)!
}

/** Jobs that run machines, as opposed to mending or cleaning them. */
export const operating = [jobOfRole('XSDCG_USER'), jobOfRole('LCDBG_USER')]
export const isOperator = ({ post }: { post: { roleCode: string } }) => operating.some(({ roles }) => roles.includes(post.roleCode))
