import { apiGet, dateOnly, listOf, number, record, text, textOrEmpty, type Read } from '@/core'

/** A person who works for a leader, with the data of one shift. */
const readStaffMember = record({
  workCode: text,
  name: text,
  avatar: text,
  phone: text,
  dept: text,
  post: text,
  jobTypeName: text,
  machines: listOf(text),
  /** The person's output in kilograms. */
  output: number,
  factoryName: text,
  shiftCode: text,
  processCode: text,
  processName: text,
  /** The date of the shift. */
  schedule: text,
})
export type StaffMember = Read<typeof readStaffMember>

/** The number of people in a process. `processName` holds the code of the process. */
const readProcessStaff = record({ processName: textOrEmpty, processDesc: text, num: number })

const readStaffReply = record({ subordinateList: listOf(readStaffMember), subordinateCounts: listOf(readProcessStaff) })

export async function getStaff(workStartTime: string, byProcess = false) {
  const url = `mesmultidata/organization/{jobType}/${byProcess ? 'leaderSubordinate' : 'subordinate'}/list`
  const reply = await apiGet({ url, params: { workStartTime } }, sent =>
    Array.isArray(sent) ? { subordinateList: listOf(readStaffMember)(sent) } : readStaffReply(sent))
  return { people: reply?.subordinateList ?? [], processes: reply?.subordinateCounts ?? [] }
}

/** A reward or a deduction from a person's pay. */
const readReward = record({
  avatar: text,
  workDate: dateOnly,
  name: text,
  workCode: text,
  jobTypeName: text,
  reward: number,
  /** The deduction, positive or negative as the back end sends it. */
  punishment: number,
  reason: text,
})
export type Reward = Read<typeof readReward>

export function getRewards({ yearMonth }: { yearMonth: string }) {
  const params = { type: 2, yearMonth }
  return apiGet({ url: 'mesmultidata/income/{jobType}/subordinate/reward', params }, listOf(readReward))
}
