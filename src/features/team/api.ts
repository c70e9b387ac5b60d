import { apiGet, rowsOf, type Rows } from '@/core'

type Text = string | null

/** Somebody in a shift. */
export interface StaffMember {
  workCode: Text
  name: Text
  avatar?: Text
  phone?: Text
  dept?: Text
  post?: Text
  jobTypeName?: Text
  machines?: readonly (string | number)[] | null
  /** In kilograms. */
  output?: number | null
  factoryName?: Text
  shiftCode?: Text
  processCode?: Text
  processName?: Text
  /** The day. */
  schedule?: Text
}

/** How many of them work in a process, whose code its `processName` is. */
interface ProcessStaff { processName: string, processDesc?: Text, num?: number | null }

interface StaffReply { subordinateList?: StaffMember[] | null, subordinateCounts?: ProcessStaff[] | null }

export async function getStaff(workStartTime: string, byProcess = false) {
  const url = `mesmultidata/organization/{jobType}/${byProcess ? 'leaderSubordinate' : 'subordinate'}/list`
  const reply = await apiGet<StaffReply | StaffMember[] | null>({ url, params: { workStartTime } })
  if (Array.isArray(reply)) return { people: reply, processes: [] }
  return { people: reply?.subordinateList ?? [], processes: reply?.subordinateCounts ?? [] }
}

/** What somebody has got, or lost, for what he did on a day. */
export interface Reward {
  avatar?: Text
  workDate?: Text
  name: Text
  workCode: Text
  jobTypeName?: Text
  reward?: number | null
  /** As the back end signs it. */
  punishment?: number | null
  reason?: Text
}

export async function getRewards({ yearMonth }: { yearMonth: string }) {
  const params = { type: 2, yearMonth }
  const reply = await apiGet<Rows<Reward> | { details?: Reward[] | null }>({
    url: 'mesmultidata/income/{jobType}/subordinate/reward',
    params,
  })
  return reply && 'details' in reply ? (reply.details ?? []) : rowsOf(reply as Rows<Reward>)
}
