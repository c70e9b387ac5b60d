import { addTime, HOUR, MINUTE } from '../../clock'
import { type Crew, crews, electricAlarms, electricians } from '../../data/crews'
import { photosOf } from '../../data/photos'
import { ratings, recordsOf, sceneOf } from '../../data/repairs'
import { Random } from '../../random'
import { defineEntity, type World } from '../../world'
import { machines, type Machine } from '../machines/machines'
import type { Factory } from '../people/factories'
import { isDemoAccount, people, type Person, worksFor } from '../people/people'
import { presenceIn, wasAtWork } from '../shifts/roster'
import type { Shift } from '../shifts/shifts'
import type { Place } from './store'
import { callElectricians, callMechanics, finish, giveBack, grab, rejectRepair, type Task, type Trade, type Work } from './task'

type Part = Trade | 'foremen' | 'reporters'
type Cast = Record<Part, Person[]>

const repairers = [...electricians, ...crews.flatMap(crew => crew.mechanics)]

/** The machines of a workshop, and the people who report and repair faults there. */
const workshopOf = defineEntity((world, factory: Factory, crew: Crew): { cast: Cast, broken: readonly Machine[] } => {
  const staff = people(world).filter(person => worksFor(person, factory))
  const withRole = (roles: string[]) => staff.filter(person => roles.includes(person.post.roleCode))
  const operators = staff.filter(({ post }) => !post.leads && !repairers.includes(post.roleCode))
  const ofWorkshop = operators.filter(({ post }) => post.process in crew.processes)
  return {
    cast: {
      // Mechanics appear three times in this list and foremen once, so that a random choice seldom falls on a
      // foreman.
      mechanic: [crew.mechanics.slice(0, 1), crew.mechanics.slice(0, 1), crew.mechanics].flatMap(withRole),
      electric: withRole(electricians),
      foremen: withRole(crew.mechanics.slice(1)),
      // Air conditioning has no operators, so the operators of other machines report its faults. Repair workers
      // report faults, too.
      reporters: [...ofWorkshop.length ? ofWorkshop : operators, ...withRole([crew.mechanics[0]!, electricians[0]!])],
    },
    broken: machines(world).filter(machine => machine.factory === factory && machine.process.code in crew.processes),
  }
})

/**
 * Generates the repair tasks of a workshop in a shift. The steps that the simulated people take up to `workedUntil`
 * are carried out at once. Later ones are stored in `future`.
 */
export function generateTasks(world: World, shift: Shift, place: Place, code: string, workedUntil: Date): Task[] {
  const { crew } = place
  const chance = world.random(`tasks ${code}`)
  const { cast: all, broken } = workshopOf(world, place.factory, crew)
  const onDuty = (part: Part) => all[part].filter(({ group }) => group ? group === shift.group : shift.number % 2 === 0)
  const atWork = (trade: Trade) => replaceAbsent(world, shift, onDuty(trade))
  // All foremen are listed, not only those on duty: in the morning they recheck what was repaired at night.
  const cast: Cast = { mechanic: atWork('mechanic'), electric: atWork('electric'), reporters: onDuty('reporters'), foremen: all.foremen }
  const faults = cast.mechanic.length ? chance.whole(Math.ceil(crew.faults * 0.7), Math.ceil(crew.faults * 1.3)) : 0

  return Array.from({ length: faults }, () => chance.whole(0, 719)).sort((a, b) => a - b).map((minute, number) => {
    const machine = chance.pick(broken)
    const chosen = cast.reporters.length && chance.chance(0.55) ? pickPerson(chance, cast.reporters) : undefined
    const electric = !chosen && cast.electric.length > 0 && chance.chance(0.4)
    const reported = addTime(shift.start, minute * MINUTE + chance.whole(0, 59) * 1000)
    const reporter = chosen && presentOf(world, cast.reporters, chosen, reported)
    const isStopped = chance.chance(0.4)
    const { descriptions, alarms } = crew.processes[machine.process.code]!
    const description = chance.pick(reporter ? descriptions : electric ? electricAlarms : alarms)
    const task: Task = {
      taskId: `${code}${100 + number}`,
      machine,
      reporter,
      reported,
      isStopped,
      description,
      files: reporter ? pickPhotos(chance, description) : '',
      [electric ? 'electric' : 'mechanic']: { status: 0, called: reported },
      future: [],
    }
    simulateRepair(world, task, cast, chance, workedUntil)
    return task
  })
}

/**
 * Replaces each person who doesn't work in the shift by a colleague. Only leaves and changes that were known at the
 * start of the shift count. The list keeps its length, so that the random choices for other tasks stay the same.
 */
function replaceAbsent(world: World, shift: Shift, staff: Person[]): Person[] {
  const isPresent = new Map([...new Set(staff)].map(person => [person, presenceIn(world, person, shift, shift.start).length > 0]))
  const present = staff.filter(person => isPresent.get(person))
  return present.length ? staff.map((person, place) => isPresent.get(person) ? person : present[place % present.length]!) : staff
}

/** Returns the chosen person, or a colleague if the chosen one isn't at work at that time. */
const presentOf = (world: World, staff: readonly Person[], chosen: Person, time: Date) =>
  wasAtWork(world, chosen, time) ? chosen : staff.find(person => wasAtWork(world, person, time)) ?? chosen

/** Generates the steps in which the simulated people repair a task. */
function simulateRepair(world: World, task: Task, cast: Cast, chance: Random, workedUntil: Date) {
  let last = task.reported
  const takeAt = (at: Date, take: (at: Date) => void) => {
    last = at
    if (at <= workedUntil) take(at)
    else task.future!.push({ at, take: () => take(at) })
  }
  const then = (from: number, to: number, take: (at: Date) => void) =>
    takeAt(addTime(last, chance.whole(from * 60, to * 60) * 1000), take)
  const somebodyGrabs = (trade: Trade, from = 2, to = 45) => {
    const worker = pickPerson(chance, cast[trade])
    then(from, to, at => grab(task, trade, at < world.began ? worker : presentOf(world, cast[trade], worker, at), at))
  }

  let trade: Trade = task.mechanic ? 'mechanic' : 'electric'
  if (chance.chance(0.3)) somebodyGrabs(trade, 60, 240)
  else somebodyGrabs(trade)

  if (chance.chance(0.06)) {
    const from = trade
    then(3, 15, at => giveBack(task, from, at))
    somebodyGrabs(trade)
  }
  if (trade === 'mechanic' && cast.electric.length && chance.chance(0.14)) {
    const done = chance.chance(0.5) ? doWork(chance, 'mechanic', task.description) : undefined
    then(10, 45, at => callElectricians(task, at, done))
    somebodyGrabs('electric')
    trade = 'electric'
    if (!done) {
      const part = doWork(chance, 'electric', task.description)
      then(10, 45, at => callMechanics(task, part, at))
      somebodyGrabs('mechanic')
      trade = 'mechanic'
    }
  }
  if (chance.chance(0.03)) {
    // The task waits a day or two for a spare part. It gets random numbers of its own from here on, so that the tasks
    // generated after it stay the same.
    chance = new Random(`spare part ${task.taskId}`)
    last = addTime(last, chance.whole(20, 50) * HOUR)
  }

  const [doneBy, done] = [trade, doWork(chance, trade, task.description)]
  then(8, 75, at => finish(task, doneBy, done, at))
  if (cast.foremen.length && chance.chance(0.96)) {
    const by = pickPerson(chance, cast.foremen)
    const isRepaired = chance.chance(0.95)
    const pass = (at: Date) => { task.recheck = { result: 9, by, at } }
    then(20, 600, at => isRepaired ? pass(at) : rejectRepair(task, by, at))
    if (!isRepaired) {
      const { at, take } = repairAgain(task, last)
      takeAt(at, take)
      takeAt(addTime(at, HOUR), pass)
    }
  }
  if (task.reporter && chance.chance(0.6)) {
    const { value, remark } = chance.pick(ratings)
    const files = value === 9 ? pickPhotos(chance, task.description) : ''
    then(5, 200, () => { task.rating = { value, remark, files } })
  }
}

/** The step in which a simulated worker repairs a machine again that the foreman found still broken. */
export function repairAgain(task: Task, rejected: Date) {
  const chance = new Random(`second repair ${task.taskId}`)
  const at = addTime(rejected, chance.whole(20, 90) * MINUTE)
  const take = () => {
    const trade = task.mechanic?.status === 1 ? 'mechanic' : 'electric'
    finish(task, trade, doWork(chance, trade, task.description), at)
  }
  return { at, take }
}

/** Chooses a person at random. Demo accounts are chosen more often, so that their lists aren't empty. */
function pickPerson(chance: Random, all: Person[]) {
  const known = chance.chance(0.45) ? all.filter(isDemoAccount) : []
  return chance.pick(known.length ? known : all)
}

const doWork = (chance: Random, trade: Trade, fault: string): Work =>
  ({ record: chance.pick(recordsOf[trade](fault)), files: pickPhotos(chance, fault) })

function pickPhotos(chance: Random, fault: string) {
  const photos = photosOf[sceneOf(fault)]
  const first = chance.whole(0, photos.length - 3)
  return photos.slice(first, first + chance.whole(1, 3)).join(',')
}
