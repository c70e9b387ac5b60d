/*
 * Serves the quality figures of a mill: cuts and troublesome spindles of winders, measurements of
 * other processes, and laboratory tests. Requests about a single shift read it through
 * `requestedShift` and return rows per machine, cut or spindle. The two trend requests share
 * `trend`, which handles days and machines and leaves the figures themselves to a callback. The
 * report of tests works on a span of time instead, so it has to trim whole shifts to that span.
 */
import { addDays, DAY, latestFirst, readSpan, writeTime } from '../clock'
import { measured, slivers } from '../data/quality'
import { chosen, endpoints, refuse, type SignedInCall } from '../endpoints'
import { range } from '../lists'
import { daysBetween } from '../world/energy/categories'
import { type Machine, plateOf } from '../world/machines/machines'
import { processes } from '../world/machines/processes'
import { begunAmong, workingMachines } from '../world/output/work'
import { requestedFactory } from '../world/people/people'
import { cutsOf, winderFigures } from '../world/quality/cuts'
import { averageOf, figuresIn } from '../world/quality/machineFigures'
import { troublesOn } from '../world/quality/spindles'
import { testsIn } from '../world/quality/tests'
import { type Shift, requestedShift, shiftAt } from '../world/shifts/shifts'

const windersOf = (call: SignedInCall) => workingMachines(call.world, requestedFactory(call), 'WP_Winding')

/**
 * The search covers only the winders that `windersOf` returns, so a machine that it leaves out is
 * refused just like an unknown number.
 */
const requestedWinder = (call: SignedInCall) =>
  windersOf(call).find(({ machineNo }) => machineNo === call.query.machineNo) ?? refuse('未找到该机台')

/** The code of the process that the request names. Refuses processes whose quality isn't measured. */
const requestedProcessCode = ({ query }: SignedInCall) =>
  processes.find(({ id, code }) => id === query.workProcedureId && code in measured)?.code ?? refuse('该工序没有质量数据')

/**
 * The lines of a quality chart: one for each chosen machine and each type of figure, with a value for each day. `figures`
 * names the figure that each type shows.
 */
function trend(
  call: SignedInCall,
  machines: readonly Machine[],
  figures: Record<string, string>,
  figuresOf: (machine: Machine, shifts: readonly Shift[]) => Record<string, number | null>,
) {
  // These days give both the labels of the axis and the values of each line, so the value at an
  // index belongs to the label at the same index.
  const days = daysBetween(call.world, call.query.startDate, call.query.endDate, 31)
  // Machines are chosen by their plate, while the line carries `machineNo`. If the request names
  // no machine of the list, `itemList` is empty.
  const lines = machines.filter(machine => call.all('machineNos').includes(plateOf(machine)))
    .map(machine => ({ machineNo: machine.machineNo, values: days.map(([, shifts]) => figuresOf(machine, shifts)) }))
  // A day that ends in "03-07" is labelled 03月07日. The lines are ordered by type and then by
  // machine, so five types and two machines give ten lines. Type and figure may differ: `ya` shows
  // the figure `yaAbs`.
  return {
    xaxisData: days.map(([day]) => `${day.slice(5, 7)}月${day.slice(8)}日`),
    itemList: Object.entries(figures).flatMap(([type, figure]) =>
      lines.map(({ machineNo, values }) => ({ type, machineNo, dataList: values.map(value => value[figure]) }))),
  }
}

export default endpoints({
  'GET mesmultidata/quality/{jobType}/qualityData': call => {
    const shift = requestedShift(call)
    // `winderFigures` takes a list of shifts, so the same function serves one shift here and all
    // shifts of a day in the trend.
    return windersOf(call).map(winder => ({ machineName: winder.machineNo, ...winderFigures(call.world, winder, [shift]) }))
  },

  'GET mesmultidata/quality/{jobType}/qualityMachineNoDetails': call => {
    const under = { 1: 'YF', 2: 'YA' }[chosen(Number(call.query.type), 1, 2)]
    // `under` only selects the cuts and is left out of the response.
    return cutsOf(call.world, requestedWinder(call), [requestedShift(call)])
      .filter(cut => cut.under === under).map(({ name, abs, value }) => ({ name, abs, value }))
  },

  'GET mesmultidata/quality/{jobType}/exceptionDingDetail': call =>
    troublesOn(call.world, requestedWinder(call), requestedShift(call))
      .map(({ winder, spindle, times }) => ({ machineName: winder.machineNo, exceptionDing: spindle, times })),

  'GET mesmultidata/quality/{jobType}/qualityTrend': call =>
    trend(call, windersOf(call), { yf: 'yf', fd: 'fd', pp: 'pp', ya: 'yaAbs', exception: 'exceptionDing' },
      (winder, shifts) => winderFigures(call.world, winder, shifts)),

  'GET mesmultidata/quality/{jobType}/procedureQualityData': call => {
    const code = requestedProcessCode(call)
    // For WP_PreDraw, an even machine number gives eye position A and an odd one B: number 7
    // leaves the remainder 1, which picks "B".
    return [...figuresIn(call.world, requestedFactory(call), code, requestedShift(call))].map(([machine, figures]) => ({
      machineNo: machine.machineNo,
      machineName: machine.machineNo,
      ...(code === 'WP_PreDraw' && { eyePosition: 'AB'[Number(machine.machineNo) % 2] }),
      ...figures,
    }))
  },

  'GET mesmultidata/quality/{jobType}/procedureQualityTrend': call => {
    const [code, factory] = [requestedProcessCode(call), requestedFactory(call)]
    const machines = workingMachines(call.world, factory, code)
    // `requestedProcessCode` has checked that the code is in `measured`, but not that it is in
    // `slivers`. A process added to the first needs an entry in the second too, or this line
    // throws.
    const figures = [...Object.keys(measured[code]!), slivers[code]!.field, 'labCv']
    // Type and figure have the same name in this chart, so each name is mapped to itself.
    return trend(call, machines, Object.fromEntries(figures.map(name => [name, name])), (machine, shifts) => {
      // `figuresIn` covers the whole process in a shift, and the machine's own entry is taken from
      // it. Averaging these entries gives one value for the day.
      const all = shifts.map(shift => figuresIn(call.world, factory, code, shift).get(machine)!)
      return Object.fromEntries(figures.map(name => [name, averageOf(all, name)]))
    })
  },

  /** The laboratory tests of a process over some days, newest first. */
  'GET mesmultidata/quality/report/data': call => {
    const { startTime, endTime, processCode = '', reportType } = call.query
    const type = chosen(Number(reportType), 1, 2, 3, 4, 5)
    const factory = requestedFactory(call)
    // The end moves on by one day so that the last day is included. With the strict `at < to`
    // below, a test at 23:30 on that day counts and one at the following midnight doesn't.
    const [from, to] = readSpan(startTime, addDays(endTime ?? '', 1), 3660 * DAY)
    // Tests are fetched by whole shifts, and the night shift running at `from` may have begun the
    // day before. The filter on `at` removes tests outside the span. Sorting comes before the
    // mapping, which turns `at` into text.
    return begunAmong(call.world, range(shiftAt(call.world, from).number, shiftAt(call.world, to).number))
      .flatMap(shift => testsIn(call.world, factory, processCode, type, shift))
      .filter(({ at }) => from <= at && at < to)
      .sort(latestFirst(({ at }) => at))
      .map(({ machine, at, yarn, figures, isOffStandard }) =>
        ({ beginTime: writeTime(at), variety: yarn, machineNo: plateOf(machine), isWarning: isOffStandard, ...figures }))
  },
})
