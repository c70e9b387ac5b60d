import { foremen, useSystemStore, workshops, type RoleCode } from '@/core'
import { usePeriod } from '@/kit'

const { airConditioning, carding, drawing, winding } = workshops

/** Roles whose machines all need the same type of care. The lists of these roles don't show the type. */
const ofOneType: RoleCode[] = [winding, airConditioning].flatMap(({ repairer, foreman }) => [repairer, foreman])
/** Roles that maintain the machines of several work processes. */
export const ofSeveralProcesses: RoleCode[] = [drawing, carding].flatMap(({ repairer, foreman }) => [repairer, foreman])
/** Roles whose machines are all winders. Their workshop also has packing machines, but these need no care. */
const ofWinders: RoleCode[] = [winding.repairer, winding.foreman]
/** Roles that choose from calendar days. All other roles choose from the days on which their shifts begin. */
const leaders: RoleCode[] = [...foremen, 'YYCZ_USER', 'SCZG_USER']

const isOneOf = (roles: readonly RoleCode[]) => roles.some(role => role === useSystemStore().currentRole)

export const knowsTypes = () => !isOneOf(ofOneType)
export const isOfWinders = () => isOneOf(ofWinders)
export const knowsProcesses = () => isOneOf(ofSeveralProcesses)

export const useOwnDay = (asked?: string) =>
  isOneOf(leaders) ? usePeriod('day', { asked, ofWork: true }) : usePeriod('shiftDay', { asked })
