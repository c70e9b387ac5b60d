import { DAY, HOUR, MINUTE, readTime, writeTime } from '../clock'
import { endpoints, type SignedInCall } from '../endpoints'
import { alarmsIn } from '../world/machines/alarms'
import { stopsOf } from '../world/output/machineShifts'
import { workingMachines } from '../world/output/work'
import { requestedFactory, type Person } from '../world/people/people'
import { requestedShift, shiftAt, shiftOf } from '../world/shifts/shifts'
import { placesOf } from '../world/tasks/scope'

/**
 * Roles that see the alarms of their whole workshop, not only of their own process, since the machines of several
 * processes stand together there.
 */
const rolesWithWorkshopAlarms = ['JBCZZ_USER', 'BTDCG_USER', 'QSLZZ_USER', 'QHDCG_USER']

const processesOf = (person: Person) =>
  rolesWithWorkshopAlarms.includes(person.post.roleCode) ? Object.keys(placesOf(person)[0]!.crew.processes) : [person.post.process]

/** The machine alarms of a shift that concern the user. Day workers get the alarms of both shifts of the day. */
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
          isRestore: isRestored ? 1 : 0,
        },
        lasted,
      }
    })
    .filter(({ row }) => [row.machineName, row.machineFullName, row.alarmName].some(text => text.includes(query.keyword ?? '')))
}

/** Sorts rows by the field that the request names. Numbers within texts are compared by value: "10" follows "9". */
function sortRows<Row extends object>(rows: Row[], { ascs, descs }: SignedInCall['query']): Row[] {
  const field = (ascs ?? descs) as keyof Row | undefined
  if (!field) return rows
  const compare = new Intl.Collator('zh-CN', { numeric: true }).compare
  const turn = ascs ? 1 : -1
  return rows.sort((one, other) => turn * compare(String(one[field]), String(other[field])))
}

/** Writes a duration in words: "1小时5分", or "45秒" below a minute. */
function inWords(ms: number) {
  const parts = { 天: ms / DAY, 小时: ms % DAY / HOUR, 分: ms % HOUR / MINUTE }
  const words = Object.entries(parts).map(([unit, amount]) => amount < 1 ? '' : Math.floor(amount) + unit)
  return words.join('') || `${Math.floor(ms / 1000)}秒`
}

const list = (call: SignedInCall) =>
  sortRows(alarmsFor(call).map(({ row, lasted }) => ({ ...row, durationTime: lasted })), call.query)
    .map(row => ({ ...row, durationTime: inWords(row.durationTime) }))

export default endpoints({
  'GET mesmultidata/MachineAlarm/list': list,
  'GET mesmultidata/zelalarmdataCurrent/hisList': list,

  /** Counts how often each machine raised each alarm, and for how many minutes. */
  'GET mesmultidata/MachineAlarm/stats': call => {
    const groups = new Map<string, { machineName: string, alarmName: string, count: number, ms: number }>()
    const alarms = alarmsFor(call)
    /**
     * Whether several machines in the list have this number, such as the two sides of a bale plucker. They are then
     * listed with their full names.
     */
    const isShared = (name: string) => new Set(alarms.flatMap(({ row }) => row.machineName === name ? row.machineFullName : [])).size > 1
    for (const { row: { machineFullName, machineName: number, alarmName }, lasted } of alarms) {
      const machineName = isShared(number) ? machineFullName : number
      const { count, ms } = groups.get(machineFullName + alarmName) ?? { count: 0, ms: 0 }
      groups.set(machineFullName + alarmName, { machineName, alarmName, count: count + 1, ms: ms + lasted })
    }
    return sortRows([...groups.values()].map(({ ms, ...group }) => ({ ...group, totalDuration: Math.round(ms / MINUTE) })), call.query)
  },

  /** Counts the stops of each roving frame in a shift, by cause. */
  'GET mesmultidata/worktable/{jobType}/roving/break': ({ world, user, query }) => {
    const shift = requestedShift({ world, query })
    return workingMachines(world, requestedFactory({ user, query }), 'WP_Roving').map(frame => ({
      machineNo: frame.machineNo,
      brokenYarnStopCount: stopsOf(world, frame, shift),
      brokenBarStop: stopsOf(world, frame, shift, 'sliver'),
      protectiveStop: stopsOf(world, frame, shift, 'protection'),
      faultStop: stopsOf(world, frame, shift, 'fault'),
    }))
  },
})
