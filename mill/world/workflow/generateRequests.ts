import { addTime, DAY, earliestFirst, MINUTE, writeDay, writeTime } from '../../clock'
import { isOperator } from '../../data/jobs'
import { pieces } from '../../data/rates'
import { leaveTypes, opinions, reasons } from '../../data/requests'
import { tenths } from '../../figures'
import { range } from '../../lists'
import type { Random } from '../../random'
import { defineEntity, type World } from '../../world'
import { firstStays } from '../dormitory/firstStays'
import { type Machine, machinesIn, plateOf, tendedRow } from '../machines/machines'
import { countedKg } from '../output/work'
import { isDemoAccount, people, type Person } from '../people/people'
import { requestDays, generatePunches, habitOn } from '../shifts/habits'
import { isWrong, nameOf, punchRow } from '../shifts/punches'
import { shiftsOn, type Shift } from '../shifts/shifts'
import { turnOn } from '../shifts/turns'
import { processIn, usualMachines } from '../tending/usualMachines'
import { currentStep, type Request } from './request'
import { stepsFor } from './steps'

interface Wish extends Pick<Request, 'itemCode' | 'about' | 'started'> {
  form: (isAgreed: boolean) => object
  /** The time before which all approvers approve the request. Without it, their decisions are random. */
  approvedBefore?: Date
  /** Whether the last approver rejects the request. */
  isRejected?: true
}

const later = (time: Date, minutes: number) => addTime(time, minutes * MINUTE)
const earlier = (one: Date, other: Date) => one < other ? one : other

const daysWithRequests = defineEntity(world => range(-requestDays.back, 2 * requestDays.ahead - 1).map(later => {
  const day = writeDay(addTime(world.began, later * DAY))
  return { day, groups: shiftsOn(world, day), whole: shiftsOn(world, day, 'day') }
}))

/**
 * Generates a person's requests that exist when the simulation begins, earliest first. Demo accounts have more of them
 * than other people.
 */
export const generateRequests = defineEntity((world, applicant: Person): readonly Request[] => {
  const chance = world.random(`requests ${applicant.workCode}`)
  const ofDays = daysWithRequests(world).flatMap(({ day, groups, whole }) => {
    const shift = turnOn(world, applicant, day, applicant.group ? groups : whole)
    return shift ? wishesOn(world, chance, applicant, day, shift) : []
  })
  const wishes = [...ofDays, ...roomWishes(world, chance, applicant)]
  return wishes.flatMap(wish => simulateDecisions(world, chance, applicant, wish) ?? []).sort(earliestFirst(({ started }) => started))
})

/** The numbers of all generated requests, in the order of their start. */
const numbers = defineEntity(world => new Map(people(world).flatMap(person => generateRequests(world, person))
  .sort(earliestFirst(({ started }) => started)).map((request, place) => [request, String(80001 + place)])))

function wishesOn(world: World, chance: Random, person: Person, day: string, shift: Shift): Wish[] {
  const often = isDemoAccount(person) ? 8 : 1
  const habit = habitOn(world, person, day)
  const wishes: Wish[] = []
  const before = (hours: number) => later(earlier(shift.start, world.began), -chance.whole(60, hours * 60))

  if (habit === '请假')
    wishes.push({
      itemCode: 'P003',
      started: before(96),
      form: leaveForm(chance, day),
      approvedBefore: earlier(shift.start, world.began),
    })
  else if (chance.chance(0.012 * often))
    wishes.push({ itemCode: 'P003', started: before(30), form: leaveForm(chance, day), isRejected: true })
  if (shift.start > world.began) return wishes

  const isNew = shift.end > world.began
  const soon = () => earlier(later(shift.start, chance.whole(60, 600)), later(world.began, -1))
  if (habit !== '正常' && !isNew) {
    const punch = generatePunches(world, person, shift).find(isWrong)
    if (punch && chance.chance(0.5))
      wishes.push({
        itemCode: 'P002',
        about: nameOf(day, punch),
        started: earlier(later(shift.end, chance.whole(5, 600)), later(world.began, -1)),
        form: correctionForm(chance, shift, punch),
      })
  }
  // The output of packers is weighed, so it has no errors to report.
  const hasCounters = isOperator(person) && usualMachines(world, person, person.post.process).length > 0 && !(person.post.process in pieces)
  if (hasCounters && !isNew && chance.chance(0.03 * often))
    wishes.push({
      itemCode: 'P007',
      started: earlier(later(shift.end, chance.whole(5, 300)), later(world.began, -1)),
      form: outputForm(world, chance, person, shift),
    })
  if (person.post.name.includes('挡车工') && chance.chance(0.04 * often))
    wishes.push({ itemCode: 'P008', about: writeTime(shift.start), started: soon(), form: reportForm(world, person, shift) })
  // People who were absent have no machines to report on.
  return habit === '请假' || habit === '旷工' ? wishes.filter(({ itemCode }) => itemCode !== 'P007' && itemCode !== 'P008') : wishes
}

/**
 * Generates the dormitory requests of a person. Some people without a room want one, and some residents want to leave
 * their room or to change it.
 */
function roomWishes(world: World, chance: Random, person: Person): Wish[] {
  const stay = firstStays(world).find(stay => stay.person === person)
  const wish = (itemCode: 'P004' | 'P006' | 'P009', started: Date, day: Date, isSingle: 1 | 2 = 1): Wish => {
    const wanted = { applyDesc: chance.pick(reasons.room[itemCode]), day: writeDay(day), isSingle }
    return { itemCode, started, form: () => wanted }
  }
  const before: Wish[] = []
  if (stay && isDemoAccount(person)) {
    const wanted = wish('P004', later(stay.begins, -chance.whole(50, 70) * 60), stay.begins)
    before.push({ ...wanted, approvedBefore: later(stay.begins, -chance.whole(24, 40) * 60) })
    for (const itemCode of ['P006', 'P009'] as const)
      before.push({ ...wish(itemCode, later(stay.begins, chance.whole(30, 60) * 60), later(stay.begins, 5 * 24 * 60)), isRejected: true })
  }
  if (!chance.chance(0.06)) return before
  const started = later(world.began, -chance.whole(10, 4 * 24 * 60))
  const itemCode = stay ? chance.pick(['P006', 'P009'] as const) : 'P004'
  return [...before, wish(itemCode, started, later(started, chance.whole(1, 9) * 24 * 60), chance.chance(0.8) ? 1 : 2)]
}

/**
 * Creates a request with the decisions that were made before the simulation began. Undefined if nobody could approve
 * the request.
 */
function simulateDecisions(
  world: World,
  chance: Random,
  applicant: Person,
  { form, approvedBefore, isRejected, ...wish }: Wish,
): Request | undefined {
  const steps = stepsFor(world, applicant, wish.itemCode)
  if (!steps.length) return undefined
  const request: Request = {
    ...wish, applicant, steps, form: () => ({}),
    // Numbers need the requests of all people, which take long to generate. They are worked out only when they are read,
    // since most callers need only the requests of one person.
    get processInstanceId() { return numbers(world).get(request)! },
  }
  // The app can't withdraw reports of output errors, so none of them is withdrawn here.
  if (!approvedBefore && wish.itemCode !== 'P007' && chance.chance(0.15)) request.withdrawn = later(request.started, 30)
  let at = request.started
  for (let step = currentStep(request); step; step = currentStep(request)) {
    at = approvedBefore ? new Date((at.getTime() + approvedBefore.getTime()) / 2) : later(at, chance.whole(60, 48 * 60))
    if (at > world.began) break
    const hasApproved = approvedBefore !== undefined || (chance.chance(0.9) && !(isRejected && step === steps.at(-1)))
    step.decision = { by: chance.pick(step.approvers), hasApproved, opinion: chance.pick(opinions[hasApproved ? 'agreed' : 'refused']), at }
  }
  const isAgreed = !request.withdrawn && steps.every(({ decision }) => decision?.hasApproved)
  request.form = () => form(isAgreed)
  return request
}

/** Returns a function that gives the form of a leave for one whole day. */
function leaveForm(chance: Random, day: string) {
  const [type, remark] = [chance.whole(0, 2), chance.pick(reasons.leave)]
  const leave = { leaveStartDate: `${day} 00:00`, leaveEndDate: `${day} 00:00`, leaveStartDateType: 0, leaveEndDateType: 0 }
  return () => ({
    ...leave,
    leaveDays: 1,
    leaveType: String(type + 1),
    leaveTypeName: leaveTypes[type],
    remark,
    attachmentIds: '',
  })
}

function correctionForm(chance: Random, shift: Shift, punch: Parameters<typeof punchRow>[1]) {
  const row = punchRow(shift, punch)
  const onBusiness = chance.chance(0.4)
  const texts = reasons.punch[onBusiness ? 'onBusiness' : 'private']
  const reason = chance.whole(0, texts.length - 1)
  const reasonLabel = onBusiness ? '1' : '0'
  return () => ({
    originData: JSON.stringify({ ...row, reasonLabel }),
    replacementDate: row.planStartTime,
    shift: row.shiftName,
    workMode: row.workMode,
    recordTime: row.checkTime,
    busiStatus: row.type,
    shiftType: row.shiftType,
    remark: texts[reason],
    attachmentIds: onBusiness ? 'photo-3' : '',
    reasonType: reasonLabel,
    reasonContent: String(reason + 1),
  })
}

function outputForm(world: World, chance: Random, person: Person, shift: Shift) {
  const machine = chance.pick(usualMachines(world, person, processIn(person, shift)))
  const [more, reason, minutes] = [chance.whole(2, 9), chance.pick(reasons.output), chance.whole(30, 600)]
  // If the correction was approved before the simulation began, the output that the machine counted is already the
  // corrected one. The original output is then calculated back from it.
  return (isAgreed: boolean) => {
    const counted = countedKg(world, machine, shift)
    const [original, corrected] = isAgreed ? [counted * 100 / (100 + more), counted] : [counted, counted * (100 + more) / 100]
    return {
      staffName: person.name, workType: person.post.name, machineCode: plateOf(machine), errorTime: writeTime(later(shift.start, minutes)),
      originalOutput: tenths(original), correctedOutput: tenths(corrected), reason, proofMaterials: '',
    }
  }
}

/**
 * Returns the form in which a worker reports having tended another machine than the allocated one. If the report is
 * already approved, the present allocation is the corrected one.
 */
const reportForm = (world: World, worker: Person, shift: Shift) => (isAgreed: boolean) => {
  const { start, day, name } = shift
  const process = processIn(worker, shift)
  const chance = world.random(`report ${worker.userId} ${writeTime(start)}`)
  const own = usualMachines(world, worker, process)
  const others = machinesIn(world, worker.factory, process).filter(machine => !own.includes(machine))
  const mistaken = [...own.slice(0, -1), ...others.slice(0, 1)]
  const share = isAgreed || chance.chance(0.5) ? 1 : chance.pick([0.5, 0.8])
  const entry = (type: number) => (machine: Machine, place: number) => ({
    ...tendedRow(machine),
    type,
    proportion: type === 3 && place === 0 ? share : 1,
  })
  const [assigned, tended] = isAgreed ? [mistaken, own] : [own, mistaken]
  return {
    shiftStartTime: writeTime(start),
    shiftDate: day,
    shiftName: name,
    type: '0',
    detail: [...assigned.map(entry(2)), ...tended.map(entry(3))],
  }
}
