/*
 * Tells a leader who his people are and what they do on a day: shift, machines, output and
 * process. The list and the roll call build their rows the same way, the latter adding counts per
 * process taken from these rows. The count per mill works on the team alone and needs no day.
 */
import { readTime, writeDay } from '../clock'
import { endpoints, type SignedInCall } from '../endpoints'
import type { World } from '../world'
import { bindingsOf } from './bindings'
import { plateOf } from './machines'
import { isOperator, kgOf, runsOf } from './output/operators'
import { avatarOf, departmentName, teamOf, type Person } from './people'
import { factoriesOf } from './places'
import { plants, processes } from './processes'
import { shiftOn } from './roster'
import { shiftAt } from './shifts'

/** Who asks for midnight means the whole day, not the night shift that is running then. */
const dayAsked = (world: World, time: string | undefined) =>
  time?.endsWith(' 00:00:00') ? time.slice(0, 10) : writeDay(shiftAt(world, readTime(time)).start)

/**
 * Some posts belong to no entry of either list; their row then has an empty process name.
 */
const processOf = ({ post }: Person) => [...processes, ...plants].find(({ code }) => code === post.process)

function staffRow(world: World, person: Person, day: string) {
  // No shift means a day off: the row then says 休息 and has no output. Output is also left out for
  // whoever isn't an operator.
  const shift = shiftOn(world, person, day)
  return {
    avatar: avatarOf(person),
    workCode: person.workCode,
    name: person.name,
    phone: person.phone,
    dept: departmentName(person),
    post: person.post.name,
    jobTypeName: person.post.name,
    machines: bindingsOf(world, person, shift).map(({ machine }) => plateOf(machine)),
    output: shift && isOperator(person) ? kgOf(runsOf(world, person, shift)) : undefined,
    factoryName: person.factory.factoryName,
    shiftCode: shift?.name ?? '休息',
    processCode: person.post.process,
    processName: processOf(person)?.name ?? '',
    schedule: day,
  }
}

const staff = ({ world, user, query }: SignedInCall) => {
  // The day is the one on which the running shift began, so 02:00 in a night shift leads to the
  // date before.
  const day = dayAsked(world, query.workStartTime)
  return teamOf(world, user).map(person => staffRow(world, person, day))
}

/** A leader's people: as many as the lists, the roll call and the counts of their processes have. */
export default endpoints({
  'GET mesmultidata/organization/{jobType}/subordinate/count': ({ world, user }) => {
    const team = teamOf(world, user)
    // Whoever works for the whole park belongs to none of its mills.
    const countOf = (factoryCode: string) =>
      team.filter(({ post, factory }) => factory.factoryCode === factoryCode && !post.parkwide).length
    // Only mills of the user's own park are listed, while the total counts the whole team. Of 12
    // people, 2 of them parkwide, the mills add up to 10 at most.
    const subList = factoriesOf(user.factory.parkCode).map(({ factoryCode }) => ({ factoryCode, subCount: countOf(factoryCode) }))
    return { subCount: team.length, subList: subList.filter(({ subCount }) => subCount > 0) }
  },

  'GET mesmultidata/organization/{jobType}/subordinate/list': staff,

  'GET mesmultidata/organization/{jobType}/leaderSubordinate/list': call => {
    const subordinateList = staff(call)
    // Somebody whose process is in neither list stays among the subordinates but is in none of
    // these counts.
    const counts = [...processes, ...plants].map(({ code, name }) =>
      ({ processName: code, processDesc: `${name}工序`, num: subordinateList.filter(({ processCode }) => processCode === code).length }))
    return { subordinateList, subordinateCounts: counts.filter(({ num }) => num > 0) }
  },
})
