/*
 * Splits each set of colleagues into sub-teams, each with its own run of machines, and looks them
 * up for a leader. Only the first colleague of a set yields sub-teams, so that no set is split
 * twice. Lookups by id pass through `leads`, which limits them to the leader's own people.
 */
import { jobOfRole, jobs } from '../../data/jobs'
import { refuse } from '../../endpoints'
import { defineEntity, type World } from '../../world'
import { machinesIn, plateOf } from '../machines/machines'
import { colleaguesOf, people, type Person, teamOf } from '../people/people'

/** A sub-team: people with the same post and shift group who tend machines together. */
export interface SubTeam {
  id: string
  name: string
  area: string
  /** The people who can be members: all colleagues with the same post, mill and shift group. */
  candidates: readonly Person[]
  members: Person[]
  leader?: Person
}

const maxMembers = 7

export const subTeams = defineEntity(world => people(world).flatMap(first => {
  const candidates = colleaguesOf(world, first)
  if (first !== candidates[0] || candidates.length < 2 || !jobs.includes(jobOfRole(first.post.roleCode))) return []
  // A sub-team has at most seven members, and people without a shift group get at least two. 15
  // candidates make three.
  const count = Math.max(Math.ceil(candidates.length / maxMembers), first.group ? 1 : 2)
  const machines = machinesIn(world, first.factory, first.post.process)
  // Neighbouring parts share a rounded boundary, so nothing is skipped or doubled. Two machines
  // among three sub-teams fall 1, 0 and 1, which leaves the middle area empty.
  const part = <T>(all: readonly T[], place: number) =>
    all.slice(Math.round(all.length * place / count), Math.round(all.length * (place + 1) / count))
  return Array.from({ length: count }, (_, place): SubTeam => {
    const [members, area] = [part(candidates, place), part(machines, place)]
    return {
      id: `${first.workCode}${place + 1}`,
      name: `${first.post.name}${'一二三四'[place]}组`,
      area: area.length ? `${plateOf(area[0]!)}-${plateOf(area.at(-1)!)}号` : '',
      candidates,
      members,
      leader: members[0],
    }
  })
}))

export const leads = (world: World, user: Person) => {
  const team = new Set(teamOf(world, user))
  return ({ candidates }: SubTeam) => team.has(candidates[0]!)
}

/**
 * Another leader's sub-team is refused just like an unknown id.
 */
export const teamBy = (world: World, user: Person, id: unknown): SubTeam =>
  subTeams(world).filter(leads(world, user)).find(team => team.id === String(id)) ?? refuse('小组不存在')
