/** A kind of work at machines, such as operating or wiping. Leaders choose it when they allocate people to machines. */
export interface Job {
  /** Codes of the job in the dictionary `Job_Classification`. Wiping has two codes. */
  codes: string[]
  /** Role codes of the people who do this job. */
  roles: string[]
  /** Whether several people share a machine in this job. Their shares of the machine then add up to 1. */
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

/** Jobs that leaders can't choose, keyed by role code. */
const unnamed = new Map<string, Job>()

export function jobOfRole(role: string): Job {
  const known = jobs.find(({ roles }) => roles.includes(role)) ?? unnamed.get(role)
  if (known) return known
  unnamed.set(role, job(role, role.replace('_USER', '')))
  return unnamed.get(role)!
}

/** Jobs of the people who run machines, as opposed to repairing or cleaning them. */
export const operating = [jobOfRole('XSDCG_USER'), jobOfRole('LCDBG_USER')]
export const isOperator = ({ post }: { post: { roleCode: string } }) => operating.some(({ roles }) => roles.includes(post.roleCode))
