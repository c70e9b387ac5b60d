import { MINUTE, writeTime } from '../../clock'
import { endpoints } from '../../endpoints'
import { hundredths } from '../../figures'
import { plateOf } from '../../world/machines/machines'
import { inTons } from '../../world/output/days'
import { refuseOutput, viewOf } from '../../world/output/scope'
import { sumOfWork, workIn, workingMachines, workOf } from '../../world/output/work'
import { yarnOf } from '../../world/output/yarns'
import { requestedFactory } from '../../world/people/people'
import { recentShifts, requestedShift } from '../../world/shifts/shifts'

const highestOf = (all: readonly number[]) => all.length ? Math.max(...all) : null
const tons = (kg: number | null) => kg === null ? null : inTons(kg)

/**
 * Converts kilograms to tons with two decimals, as the app shows them. A difference is computed from these values, so
 * that it matches the figures on the page.
 */
const roundAsShown = (kg: number) => hundredths(inTons(kg))

export default endpoints({
  /** Predicts the output of a process at the end of a shift, and compares it with the best shifts of the last seven days. */
  'GET mesmultidata/output/shiftProductionPrediction': ({ world, user, query }) => {
    if (!['park', 'mill', 'group'].includes(viewOf(user) ?? '')) refuseOutput()
    const factory = requestedFactory({ user, query })
    const shift = requestedShift({ world, query })
    const machines = workingMachines(world, factory, query.processName ?? '')
    const finished = recentShifts(world, 7).filter(({ end }) => end <= world.now())
    const bestOf = (name: string) =>
      highestOf(finished.filter(one => one.name === name).map(one => workIn(world, factory, query.processName!, one).kg))

    const atEnd = machines.map(machine => workOf(world, machine, shift, shift.end))
    const predicted = sumOfWork(atEnd).kg
    const highest = bestOf(shift.name)
    return {
      currentShiftRealTimeProduction: tons(workIn(world, factory, query.processName!, shift).kg),
      currentShiftPredictedProduction: tons(predicted),
      highestMorningShiftProductionIn7Days: tons(bestOf('早班')),
      highestEveningShiftProductionIn7Days: tons(bestOf('晚班')),
      predictedGrowthAmountComparedToHighest: highest && hundredths(roundAsShown(predicted) - roundAsShown(highest)),
      predictedGrowthRateComparedToHighest: highest && hundredths((predicted / highest - 1) * 100),
      machineProductionList: machines.map((machine, place) => ({
        machineName: plateOf(machine),
        time: writeTime(new Date(Math.min(world.now().getTime(), shift.end.getTime() - MINUTE))).slice(11, 16),
        variety: yarnOf(factory, shift).name,
        realTimeProduction: workOf(world, machine, shift).kg,
        predictedProduction: atEnd[place]!.kg,
        highestProductionIn7Days: highestOf(finished.map(one => workOf(world, machine, one).kg)),
      })),
    }
  },
})
