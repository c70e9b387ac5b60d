import { addTime } from '../../clock'
import { pieces, rates } from '../../data/rates'
import { refuse, type SignedInCall } from '../../endpoints'
import { average, sum, tenths } from '../../figures'
import { defineEntity, type World } from '../../world'
import { machinesIn, type Machine } from '../machines/machines'
import type { Factory } from '../people/factories'
import { requestedFactory } from '../people/people'
import { shiftOf, shiftsOfMonth, type Shift } from '../shifts/shifts'

/** The work of one or several machines in a shift up to now. */
export interface Work {
  kg: number
  kWh: number
  /** Percentage of the time in which the machines ran. */
  efficiency: number
}

/** Whether a mill combs its cotton. One mill spins yarn without combing, and its combers stand still. */
export const hasCombing = ({ factoryName }: Factory) => factoryName !== '纺二厂'
export const isWorking = ({ factory, process }: Machine) => hasCombing(factory) || !['WP_Lap', 'WP_Combing'].includes(process.code)

const beforeCombers = ['WP_BP', 'WP_BL', 'WP_Card', 'WP_PreDraw']

/**
 * Kilograms that a machine produces in a shift without stops. Combers remove a sixth of the cotton. In a mill without
 * combing, the machines before that step therefore produce less for the same amount of yarn.
 */
export const fullKgOf = ({ factory, process: { code } }: Machine) =>
  rates[code]!.kg * (hasCombing(factory) || !beforeCombers.includes(code) ? 1 : 0.83)

export const workingMachines = (world: World, factory: Factory, processCode: string) =>
  machinesIn(world, factory, processCode).filter(isWorking)

/** The spinning frames of the mill that the request names. The default is the user's own mill. */
export const framesOfRequestedFactory = (call: Pick<SignedInCall, 'world' | 'user' | 'query'>) =>
  workingMachines(call.world, requestedFactory(call), 'WP_Spinning')

/** The shifts with these numbers that have already begun, newest first. */
export const begunAmong = (world: World, numbers: readonly number[]): Shift[] =>
  numbers.map(number => shiftOf(world, number)).filter(({ start }) => start <= world.now()).reverse()

export const begunShifts = (world: World, yearMonth: string | undefined) => begunAmong(world, shiftsOfMonth(yearMonth))

/** The months of a year that have already begun, newest first. */
export function begunMonths(world: World, year: string | undefined): string[] {
  if (!year || !/^\d{4}$/.test(year)) refuse('年份无效')
  const months = Array.from({ length: 12 }, (_, place) => `${year}-${String(12 - place).padStart(2, '0')}`)
  return months.filter(month => begunShifts(world, month).length)
}

/** A correction of the output that a machine counted in a finished shift. */
interface Correction {
  kg?: number
  /** Name of the yarn that the machine really produced, if the mill's usual yarn is wrong. */
  yarn?: string
}

export const correctionsIn = defineEntity((_, _shift: Shift) => new Map<Machine, Correction>())

const finishedWork = defineEntity(() => new Map<string, Work>())

/** The work of all machines of a process in a shift. Results for finished shifts are cached. */
export function workIn(world: World, factory: Factory, processCode: string, shift: Shift): Work {
  const name = groupOf(factory, processCode, shift)
  const known = finishedWork(world).get(name)
  if (known) return known
  const work = sumOfWork(workingMachines(world, factory, processCode).map(machine => workOf(world, machine, shift)))
  if (shift.end <= world.now()) finishedWork(world).set(name, work)
  return work
}

const groupOf = ({ factoryCode }: Factory, processCode: string, { number }: Shift) => `${factoryCode} ${processCode} ${number}`

/**
 * Corrects a machine's output in a finished shift. What the correction doesn't name stays as it was corrected before. The
 * cached sum of its process is deleted, so that it is computed again.
 */
export function correctWork(world: World, machine: Machine, shift: Shift, { kg, yarn }: Correction) {
  const all = correctionsIn(world, shift)
  const before = all.get(machine)
  all.set(machine, { kg: kg ?? before?.kg, yarn: yarn ?? before?.yarn })
  finishedWork(world).delete(groupOf(machine.factory, machine.process.code, shift))
}

/**
 * Kilograms that a machine counted in a shift up to a time. For packs of yarn and bags of dust, the weights of the
 * single pieces are added up.
 */
export const countedKg = (world: World, machine: Machine, shift: Shift, until = shift.end) => machine.process.code in pieces
  ? weigh(piecesOf(world, machine, shift, until))
  : tenths(fullKgOf(machine) * runningOf(world, machine, shift) * partOf(shift, until))

/** The part of a shift that has passed at a time, from 0 to 1. */
const partOf = (shift: Shift, time: Date) => Math.min(1, Math.max(0, (time.getTime() - shift.start.getTime()) / lengthOf(shift)))

/** The work of a machine in a shift up to a time. A clerk's correction replaces the counted output. */
export function workOf(world: World, machine: Machine, shift: Shift, until = world.now()): Work {
  const running = runningOf(world, machine, shift)
  const passed = partOf(shift, until)
  const corrected = correctionsIn(world, shift).get(machine)?.kg
  return {
    kg: corrected === undefined ? countedKg(world, machine, shift, until) : tenths(corrected * passed),
    kWh: tenths(rates[machine.process.code]!.kWh * (0.2 + 0.8 * running) * passed),
    efficiency: tenths(running * 100),
  }
}

/** The part of a shift in which a machine runs, from 0 to 1. A few machines stand still for hours. */
function runningOf(world: World, machine: Machine, shift: Shift) {
  const chance = world.random(`work ${machine.machineId} ${shift.number}`)
  return (chance.chance(0.04) ? 0.5 : 0.905) + 0.08 * chance.next() + conditionsOf(machine, shift)
}

/** A small change to the running time of all machines of a process, since air and cotton differ between shifts. */
const conditionsOf = ({ factory, process }: Machine, { number }: Shift) =>
  0.008 * Math.sin(number * 1.9 + process.value) + 0.005 * Math.sin(number * 0.37 + Number(factory.factoryCode))

const lengthOf = ({ start, end }: Shift) => end.getTime() - start.getTime()

/** A pack of yarn or a bag of dust. */
export interface Piece { kg: number, at: Date, isDowngraded: boolean }

/** The packs of yarn or bags of dust that a machine finished in a shift up to a time. */
export function piecesOf(world: World, machine: Machine, shift: Shift, until = world.now()): Piece[] {
  const { code } = machine.process
  const chance = world.random(`pieces ${machine.machineId} ${shift.number}`)
  const perPiece = lengthOf(shift) * pieces[code]! / (rates[code]!.kg * runningOf(world, machine, shift))
  const finished = Math.floor((Math.min(until.getTime(), shift.end.getTime()) - shift.start.getTime()) / perPiece)
  return Array.from({ length: Math.max(0, finished) }, (_, place) => ({
    kg: tenths(pieces[code]! + chance.next() + chance.next() + chance.next() - 1.5),
    at: addTime(shift.start, (place + 1) * perPiece),
    isDowngraded: chance.chance(0.012),
  }))
}

export const weigh = (some: readonly Piece[]) => tenths(sum(some, ({ kg }) => kg))

/** Adds up the work of several machines or shifts. The efficiency is their average. */
export function sumOfWork(works: readonly Work[]): Work {
  return {
    kg: tenths(sum(works, ({ kg }) => kg)),
    kWh: tenths(sum(works, ({ kWh }) => kWh)),
    efficiency: tenths(average(works.map(({ efficiency }) => efficiency)) ?? 0),
  }
}
