/*
 * Reports electricity use and output of machines: a list for one shift, daily lines for chosen
 * machines, and the machine names from which to choose. A request's process type is resolved to
 * one or several processes, which decide both the machines found and the label each one bears.
 * Daily lines find machines again by that label, so lists and lines must go on building it in the
 * same way.
 */
import { readTime } from '../clock'
import { endpoints, type SignedInCall } from '../endpoints'
import { hundredths } from '../figures'
import { platesIn } from './cotton/plates'
import { categories, categoryOf, daysBetween, machinesOf, type Category } from './energy/categories'
import { plateOf, type Machine } from './machines'
import { factoryAsked } from './people'
import { plants, processes } from './processes'
import { shiftAt, type Shift } from './shifts'
import { sumOfWork, workOf, type Work } from './work'

/** The machines that a request means: those of a category, or of a process by its code, else those of the user's own process. */
const askedOf = ({ user, query: { processType } }: SignedInCall): Pick<Category, 'processes'> =>
  categoryOf(processType) ?? { processes: [processType || user.post.process] }

/** By this pages tell machines apart. Where several processes stand together, their numbers repeat. */
const labelOf = (machine: Machine, { processes }: Pick<Category, 'processes'>) =>
  processes.length > 1 ? machine.machineName : plateOf(machine)

/**
 * Turns kWh per kg into kWh per ton: 150 kWh for 500 kg gives 300. Without output there is no
 * ratio, hence null rather than a division by zero.
 */
const perTon = ({ kg, kWh }: Work) => kg ? hundredths(kWh / kg * 1000) : null

/** One figure a day for each of some machines. */
function linesOf(call: SignedInCall, valueOf: (work: Work) => number | null) {
  const { world, query } = call
  const asked = askedOf(call)
  const days = daysBetween(world, query.startTime, query.endTime, 31)
  // Adds up a day's shifts before valueOf sees them, so the figure per ton is weighted by output.
  // Shifts of 100 kWh for 50 kg and 100 kWh for 200 kg give 800, not the mean of 2000 and 500.
  const work = (machine: Machine, shifts: readonly Shift[]) => sumOfWork(shifts.map(shift => workOf(world, machine, shift)))
  const machines = machinesOf(world, factoryAsked(call), asked)
  return {
    dates: days.map(([day]) => day),
    series: call.all('machineNos').flatMap(machineNo => {
      // A label that fits no machine is left out of the series instead of failing the request.
      // Each series has one value a day, in the order of dates.
      const machine = machines.find(machine => labelOf(machine, asked) === machineNo)
      return machine ? [{ machineNo, values: days.map(([, shifts]) => valueOf(work(machine, shifts))) }] : []
    }),
  }
}

/** The machines of a category under the id of its process. Those of several processes have none. */
function machineList(call: SignedInCall, factoryCode: string | undefined, id: string) {
  const process = [...processes, ...plants].find(process => process.id === id)
  // Takes a category only if the process asked for is its sole one; a joint category is passed
  // over, and the list is then empty.
  const category = process && categories.find(({ processes: [code, ...others] }) => code === process.code && !others.length)
  if (!category) return []
  // The factory comes from the path, so it is wrapped as a query for factoryAsked; the route
  // without a factory passes undefined.
  return machinesOf(call.world, factoryAsked({ user: call.user, query: { factoryCode } }), category).map(machine => ({
    machineNo: labelOf(machine, category),
  }))
}

export default endpoints({
  'GET mesmultidata/power/{jobType}/list': call => {
    const shift = shiftAt(call.world, readTime(call.query.workDate))
    const asked = askedOf(call)
    return machinesOf(call.world, factoryAsked(call), asked).map(machine => {
      const work = workOf(call.world, machine, shift)
      // Plates are counted for one process alone; for the others the field stays undefined.
      return {
        machineNo: labelOf(machine, asked),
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
