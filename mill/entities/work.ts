import { rates } from '../data/rates'
import { defineEntity, type World } from '../world'
import { machinesIn, type Machine } from './machines'
import type { Factory } from './places'
import { shiftOf, shiftsOfMonth, type Shift } from './shifts'

/** What one machine, or several, have done in a shift until now. */
export interface Work {
  kg: number
  kWh: number
  /** How much of the time they ran, in percent. */
  efficiency: number
}

/** This mill spins carded yarn, so its combers stand still. */
const isIdle = ({ factory, process }: Machine) => factory.factoryName === '纺二厂' && ['WP_Lap', 'WP_Combing'].includes(process.code)

export const workingMachines = (world: World, factory: Factory, processCode: string) =>
  machinesIn(world, factory, processCode).filter(machine => !isIdle(machine))

/** The shifts of a month that have begun, newest first. */
export const begunShifts = (world: World, yearMonth: string | undefined): Shift[] =>
  shiftsOfMonth(yearMonth).map(number => shiftOf(world, number)).filter(({ start }) => start <= world.now()).reverse()

const finished = defineEntity('finished work', () => new Map<string, Work>())

/** What the machines of a process have done together in a shift. */
export function workIn(world: World, factory: Factory, processCode: string, shift: Shift): Work {
  const name = `${factory.factoryCode} ${processCode} ${shift.number}`
  const known = finished(world).get(name)
  if (known) return known
  const work = sumOfWork(workingMachines(world, factory, processCode).map(machine => workOf(world, machine, shift)))
  if (shift.end <= world.now()) finished(world).set(name, work)
  return work
}

export function workOf(world: World, machine: Machine, shift: Shift): Work {
  const chance = world.random(`work ${machine.machineId} ${shift.number}`)
  const { kg, kWh } = rates[machine.process.code]!
  const running = (chance.chance(0.04) ? 0.4 : 0.82) + 0.1 * chance.next() + airOf(machine, shift)
  const passed = Math.min(1, (world.now().getTime() - shift.start.getTime()) / (shift.end.getTime() - shift.start.getTime()))
  return {
    kg: tenths(kg * running * passed),
    kWh: tenths(kWh * (0.2 + 0.8 * running) * passed),
    efficiency: tenths(running * 100),
  }
}

/** Yarn runs better in some shifts than in others; all machines of a process feel it. */
const airOf = ({ factory, process }: Machine, { number }: Shift) =>
  0.05 * Math.sin(number * 1.9 + process.value) + 0.03 * Math.sin(number * 0.37 + Number(factory.factoryCode))

/** The efficiency of several is their average. */
export function sumOfWork(works: readonly Work[]): Work {
  const sum = (field: keyof Work) => works.reduce((total, work) => total + work[field], 0)
  return { kg: tenths(sum('kg')), kWh: tenths(sum('kWh')), efficiency: works.length ? tenths(sum('efficiency') / works.length) : 0 }
}

const tenths = (value: number) => Math.round(value * 10) / 10
