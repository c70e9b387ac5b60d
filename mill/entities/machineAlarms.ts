import { MINUTE, readTime, writeTime } from '../clock'
import { crews } from '../data/crews'
import { endpoints, type SignedInCall } from '../endpoints'
import type { World } from '../world'
import type { Machine } from './machines'
import type { Person } from './people'
import type { Factory } from './places'
import { processes } from './processes'
import { shiftAt, shiftOf, type Shift } from './shifts'
import { placesOf, workshopsIn } from './tasks/scope'
import { tasksOf } from './tasks/store'
import { isAlarm } from './tasks/task'
import { workingMachines } from './work'

/** A machine says that something is wrong with it. */
interface Alarm {
  machine: Machine
  name: string
  from: Date
  restored?: Date
}

/** What a machine doesn't get over by itself is also a task for the repairers, and lasts until they have done it. */
const lasting = (world: World, factory: Factory, shift: Shift): Alarm[] =>
  tasksOf(world, [shift.number], workshopsIn([factory])).filter(isAlarm)
    .map(({ machine, description, reported, done }) => ({ machine, name: description, from: reported, restored: done }))

const passing = (world: World, factory: Factory, shift: Shift, processCode: string): Alarm[] => {
  const chance = world.random(`alarms ${factory.factoryCode} ${processCode} ${shift.number}`)
  const machines = workingMachines(world, factory, processCode)
  const names = crews.flatMap(crew => crew.processes[processCode]?.alarms ?? [])
  if (!machines.length || !names.length) return []
  return Array.from({ length: chance.whole(8, 20) }, () => {
    const from = new Date(shift.start.getTime() + chance.whole(0, 719 * 60) * 1000)
    return {
      machine: chance.pick(machines),
      name: chance.pick(names),
      from,
      restored: new Date(from.getTime() + chance.whole(20, 15 * 60) * 1000),
    }
  })
}

/** The alarms of some processes that began in a shift, those still to come included. */
export const alarmsIn = (world: World, factory: Factory, shift: Shift, codes: readonly string[]) =>
  [...lasting(world, factory, shift), ...codes.flatMap(code => passing(world, factory, shift, code))]
    .filter(({ machine }) => codes.includes(machine.process.code))

/** The machines of a mill that call for somebody right now. */
export function callingMachines(world: World, factory: Factory): Set<Machine> {
  const [now, shift] = [world.now(), shiftAt(world)]
  const all = [...lasting(world, factory, shift), ...processes.flatMap(({ code }) => passing(world, factory, shift, code))]
  return new Set(all.filter(({ from, restored }) => from <= now && (!restored || restored > now)).map(({ machine }) => machine))
}

/** Where machines of several kinds stand together, their people see the alarms of all. */
const seeWorkshop = ['JBCZZ_USER', 'BTDCG_USER', 'QSLZZ_USER', 'QHDCG_USER']

const processesOf = (person: Person) =>
  seeWorkshop.includes(person.post.roleCode) ? Object.keys(placesOf(person)[0]!.crew.processes) : [person.post.process]

/** "01:05:00" */
const writeDuration = (ms: number) => {
  const seconds = Math.floor(ms / 1000)
  return [seconds / 3600, seconds / 60 % 60, seconds % 60].map(part => String(Math.floor(part)).padStart(2, '0')).join(':')
}

/** The alarms that concern the user in a shift; that of day people is a whole day. */
function alarmsFor({ world, user, query }: SignedInCall) {
  const now = world.now()
  const { number } = shiftAt(world, readTime(query.planStartTimeX), user.post.shift)
  const shifts = user.post.shift === 'day' ? [shiftOf(world, number), shiftOf(world, number + 1)] : [shiftOf(world, number)]
  const seen = processesOf(user)
  return shifts.flatMap(shift => alarmsIn(world, user.factory, shift, seen))
    .filter(({ from }) => from <= now)
    .map(({ machine, name, from, restored }) => {
      const isRestored = restored !== undefined && restored <= now
      const lasted = (isRestored ? restored : now).getTime() - from.getTime()
      return {
        row: {
          machineName: machine.machineNo,
          machineFullName: machine.machineName,
          processName: machine.process.name,
          alarmName: name,
          startTime: writeTime(from),
          durationTime: writeDuration(lasted),
          isRestore: isRestored ? 1 : 0,
        },
        lasted,
      }
    })
    .filter(({ row }) => [row.machineName, row.machineFullName, row.alarmName].some(text => text.includes(query.keyword ?? '')))
}

/** Sorts by the field that a request names, as numbers where they are some. */
function sorted<Row extends object>(rows: Row[], { ascs, descs }: SignedInCall['query']): Row[] {
  const field = (ascs ?? descs) as keyof Row | undefined
  if (!field) return rows
  const compare = new Intl.Collator('zh-CN', { numeric: true }).compare
  const turn = ascs ? 1 : -1
  return rows.sort((one, other) => turn * compare(String(one[field]), String(other[field])))
}

const list = (call: SignedInCall) => sorted(alarmsFor(call).map(({ row }) => row), call.query)

export default endpoints({
  'GET mesmultidata/MachineAlarm/list': list,
  'GET mesmultidata/zelalarmdataCurrent/hisList': list,

  /** How often each machine has had the same alarm, and for how many minutes. */
  'GET mesmultidata/MachineAlarm/stats': call => {
    const groups = new Map<string, { machineName: string, alarmName: string, count: number, ms: number }>()
    for (const { row: { machineFullName, machineName, alarmName }, lasted } of alarmsFor(call)) {
      const { count, ms } = groups.get(machineFullName + alarmName) ?? { count: 0, ms: 0 }
      groups.set(machineFullName + alarmName, { machineName, alarmName, count: count + 1, ms: ms + lasted })
    }
    return sorted([...groups.values()].map(({ ms, ...group }) => ({ ...group, totalDuration: Math.round(ms / MINUTE) })), call.query)
  },
})
