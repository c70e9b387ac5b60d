import type { World } from '../world'
import type { Person } from '../world/people/people'
import { startRequest } from '../world/workflow/store'

/** Approves a leave for a whole day (0), for its first half (1) or for its second half (2). */
export function agreeToLeave(world: World, person: Person, day: string, half: 0 | 1 | 2) {
  const form = { leaveStartDate: day, leaveEndDate: day, leaveStartDateType: half, leaveEndDateType: half }
  for (const step of startRequest(world, 'P003', person, form).steps)
    step.decision = { by: step.approvers[0]!, hasApproved: true, opinion: '', at: world.now() }
}
