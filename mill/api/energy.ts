import { DAY, readTime, writeDay } from '../clock'
import { endpoints, type SignedInCall } from '../endpoints'
import { hundredths } from '../figures'
import { platesIn } from '../world/cotton/plates'
import {
  categories,
  type Category,
  categoryOf,
  daysBetween,
  machinesOf,
  perTonOfYarn,
  powerIn,
  powerOfAll,
} from '../world/energy/categories'
import { type Machine, plateOf } from '../world/machines/machines'
import { allProcesses } from '../world/machines/processes'
import { workDuring } from '../world/output/days'
import { viewOf } from '../world/output/scope'
import { begunAmong, begunShifts, sumOfWork, type Work, workOf } from '../world/output/work'
import { factoriesFor, requestedFactory } from '../world/people/people'
import { requestedShift, type Shift, shiftAt, shiftsOfDay } from '../world/shifts/shifts'

/** The power that a mill used in some shifts, and the percentage of it that each category of machines used. */
function sharesIn(call: SignedInCall, shifts: readonly Shift[]) {
  const factory = requestedFactory(call)
  const totalPower = powerOfAll(call.world, factory, shifts)
  return {
    totalPower,
    details: categories.map(category => {
      const power = powerIn(call.world, factory, category, shifts)
      return { name: category.name, power, rate: totalPower ? hundredths(power / totalPower * 100) : 0 }
    }),
  }
}

/**
 * The charts of a mill's power use, keyed by their titles. Each function returns the value for one day. `kWh` gives
 * the power used by the category with a number, or by the whole mill; `perTon` divides it by the tons of yarn.
 */
const curves: Record<string, (kWh: (number?: number) => number, perTon: (kWh: number) => number | null) => number | null> = {
  耗电趋势: kWh => kWh() / 10_000,
  吨纱耗电趋势: (kWh, perTon) => perTon(kWh()),
  细纱机耗电趋势: kWh => kWh(2),
  络筒机耗电趋势: kWh => kWh(1),
  空调耗电趋势: kWh => kWh(9),
  空压机耗电趋势: kWh => kWh(10),
}

/**
 * The processes that `processType` stands for: the number of a category of machines, or the code of one process. The
 * default is the user's own process.
 */
const requestedProcesses = ({ user, query: { processType } }: SignedInCall): Pick<Category, 'processes'> =>
  categoryOf(processType) ?? { processes: [processType || user.post.process] }

/**
 * The name of a machine in lists and charts: its number, or its full name if the list covers several processes, whose
 * machines have the same numbers.
 */
const labelOf = (machine: Machine, { processes }: Pick<Category, 'processes'>) =>
  processes.length > 1 ? machine.machineName : plateOf(machine)

const perTon = ({ kg, kWh }: Work) => kg ? hundredths(kWh / kg * 1000) : null

/** The lines of a chart: a value for each day and each chosen machine. */
function linesOf(call: SignedInCall, valueOf: (work: Work) => number | null) {
  const { world, query } = call
  const selection = requestedProcesses(call)
  const days = daysBetween(world, query.startTime, query.endTime, 31)
  const work = (machine: Machine, shifts: readonly Shift[]) => sumOfWork(shifts.map(shift => workOf(world, machine, shift)))
  const machines = machinesOf(world, requestedFactory(call), selection)
  return {
    dates: days.map(([day]) => day),
    series: call.all('machineNos').flatMap(machineNo => {
      const machine = machines.find(machine => labelOf(machine, selection) === machineNo)
      return machine ? [{ machineNo, values: days.map(([, shifts]) => valueOf(work(machine, shifts))) }] : []
    }),
  }
}

/** The machines of a process, found by the id of the process. Empty for processes that share a category with others. */
function machineList(call: SignedInCall, factoryCode: string | undefined, id: string) {
  const process = allProcesses.find(process => process.id === id)
  const category = process && categories.find(({ processes: [code, ...others] }) => code === process.code && !others.length)
  if (!category) return []
  return machinesOf(call.world, requestedFactory({ user: call.user, query: { factoryCode } }), category).map(machine => ({
    machineNo: labelOf(machine, category),
  }))
}

export default endpoints({
  'GET mesmultidata/worktable/{jobType}/shiftPowerStatistics': call => {
    const [factory, shifts] = [requestedFactory(call), begunShifts(call.world, call.query.yearMonth)]
    return Object.fromEntries(categories.map(category => [category.fields.month, powerIn(call.world, factory, category, shifts)]))
  },

  'GET mesmultidata/worktable/{jobType}/shiftPowerDetailList': call => {
    const category = categoryOf(call.query.processType)
    const factory = requestedFactory(call)
    return category && begunShifts(call.world, call.query.yearMonth).map(shift => {
      const power = powerIn(call.world, factory, category, [shift])
      return {
        date: shift.day,
        shift: shift.name,
        power,
        powerPerTon: perTonOfYarn(call.world, factory, power, [shift]),
        prdValue: hundredths(workDuring(call.world, factory, 'WP_Spinning', [shift]).kg / 1000),
      }
    })
  },

  /**
   * The power that each category of machines used in a shift. The leader of a park gets a record for each mill, other
   * users get one record.
   */
  'GET mesmultidata/worktable/{jobType}/powerStatistics': call => {
    const { world, user, query } = call
    const shift = requestedShift({ world, query })
    const mills = viewOf(user) === 'park' ? factoriesFor(user) : [requestedFactory(call)]
    return mills.map(factory => ({
      factoryCode: factory.factoryCode,
      ...Object.fromEntries(categories.map(category => [category.fields.shift, powerIn(world, factory, category, [shift])])),
    }))
  },

  'GET mesmultidata/worktable/{jobType}/monthPowerRate': call => sharesIn(call, begunShifts(call.world, call.query.yearMonth)),

  'GET mesmultidata/worktable/{jobType}/dayPowerRate': call => sharesIn(call, begunAmong(call.world, shiftsOfDay(call.query.workDate ?? ''))),

  'GET mesmultidata/worktable/{jobType}/powerTrends': call => {
    const { world, query } = call
    const factory = requestedFactory(call)
    const days = daysBetween(world, query.startDate, query.endDate, 62)
    return Object.entries(curves).map(([name, valueOf]) => ({
      name,
      factoryName: factory.factoryName,
      dateList: days.map(([day]) => day),
      values: days.map(([, shifts]) => valueOf(
        number => number === undefined ? powerOfAll(world, factory, shifts) : powerIn(world, factory, categoryOf(String(number))!, shifts),
        kWh => perTonOfYarn(world, factory, kWh, shifts))),
    }))
  },

  /** The power used on each of the seven days before today, in units of 10,000 kWh. */
  'GET mesmultidata/power/{jobType}/sevenDaysTrend': call => {
    const { world, query } = call
    const category = categoryOf(query.processType)
    const today = shiftAt(world, world.now(), 'day').start.getTime()
    const dayBefore = (days: number) => writeDay(new Date(today - days * DAY))
    const days = category ? daysBetween(world, dayBefore(7), dayBefore(1), 7) : []
    return {
      dateList: days.map(([day]) => day),
      values: days.map(([, shifts]) => powerIn(world, requestedFactory(call), category!, shifts) / 10_000),
    }
  },

  'GET mesmultidata/power/{jobType}/list': call => {
    const shift = shiftAt(call.world, readTime(call.query.workDate))
    const selection = requestedProcesses(call)
    return machinesOf(call.world, requestedFactory(call), selection).map(machine => {
      const work = workOf(call.world, machine, shift)
      return {
        machineNo: labelOf(machine, selection),
        shiftPowerConsumption: work.kWh,
        tonnagePowerConsumption: perTon(work),
        efficiency: work.efficiency,
        output: work.kg,
        pluckerShiftCount: machine.process.code === 'WP_BP' ? platesIn(call.world, [machine], shift).length : undefined,
      }
    })
  },

  'GET mesmultidata/power/{jobType}/analysis': call => linesOf(call, ({ kWh }) => kWh),
  'GET mesmultidata/power/{jobType}/tonnage-analysis': call => linesOf(call, perTon),

  'GET mesmultidata/AppMachines/powerProcedureMachineList/{process}': call => machineList(call, undefined, call.params.process),
  'GET mesmultidata/AppMachines/powerFactoryAndWprocedureMachineList/{factory}/{process}': call =>
    machineList(call, call.params.factory, call.params.process),
})
