/*
 * Lists the alarms of one shift in one mill, and the calls for yarn pushers in that shift. Four
 * functions with the same parameters each turn one source into `ParameterAlarm` objects: air
 * conditioners, yarn twist, winding spindles and bobbin tracking. The alarm handler runs them one
 * after the other, drops what has not begun yet and writes the rest as rows. The push list is
 * drawn at random in its handler and filtered by time in the same way.
 */
import { addTime, MINUTE, readTime, writeTime } from '../clock'
import { pushes } from '../data/quality'
import { endpoints } from '../endpoints'
import type { World } from '../world'
import { partitionOf, partitions } from '../world/floor/partitions'
import { weakTwistOn } from '../world/floor/spindles'
import { alarmsIn } from '../world/machines/alarms'
import type { Machine } from '../world/machines/machines'
import { workingMachines } from '../world/output/work'
import { yarnOf, yarnsOf } from '../world/output/yarns'
import type { Factory } from '../world/people/factories'
import { requestedFactory } from '../world/people/people'
import { troublesOn } from '../world/quality/spindles'
import { requestedShift, type Shift } from '../world/shifts/shifts'

/** An alarm for a measured value outside its limits. */
interface ParameterAlarm {
  /**
   * 1 is air too warm, 2 twist too low, 3 the wrong yarn, 4 too many cuts, 5 air too damp and 6
   * bobbins of unknown origin.
   */
  type: 1 | 2 | 3 | 4 | 5 | 6
  place: string
  machine: Machine
  /**
   * Finished text for display, as is `actual`. It includes the unit, or the spindle in front of a
   * slash: spindle 17 with a twist of 750 gives "17/1000" here and "17/750" there.
   */
  standard: string
  actual: string
  text: string
  from: Date
  /**
   * Missing while the alarm has no known end. The handler then writes an empty end time.
   */
  to?: Date
}

const workshops = ['清梳联', '并粗', '细纱', '自络']

/**
 * The keys are the alarm names that `alarmsIn` reports, so they must match those names exactly.
 */
const air = {
  车间温度超限: { type: 1, standard: 30, unit: '℃' },
  车间湿度超限: { type: 5, standard: 65, unit: '%' },
} as const

/** Alarms for air that is too warm or too damp. */
const ofAir = (world: World, factory: Factory, shift: Shift): ParameterAlarm[] =>
  alarmsIn(world, factory, shift, ['WP_AirConditioner']).flatMap(({ machine, name, from, restored }) => {
    // Air conditioners can report alarms under other names too. The lookup then gives undefined
    // despite the cast, and the alarm is left out.
    const kind = air[name as keyof typeof air]
    if (!kind) return []
    // Adds at least 0.5, so that the value lies above the limit. A draw of 23 for temperature
    // gives 30 + 2.3, shown as "32.3℃".
    const actual = kind.standard + world.random(`air ${machine.machineId} ${from.getTime()}`).whole(5, 48) / 10
    // Spreads the machines over the four workshops by number: machine 6 gives 6 % 4 = 2, which is
    // 细纱. This needs a numeric machine number.
    const place = workshops[Number(machine.machineNo) % workshops.length]!
    return {
      type: kind.type,
      place,
      machine,
      standard: `${kind.standard}${kind.unit}`,
      actual: `${actual.toFixed(1)}${kind.unit}`,
      text: name,
      from,
      to: restored,
    }
  })

/**
 * Shown as the standard, but it does not decide about the alarm. A twist of 900 is below it and
 * still raises none, because `minTwist` is the limit.
 */
const turns = 1000

/** Lowest twist of the yarn that raises no alarm. Spindles that turn too slowly twist the yarn less. */
const minTwist = 788

const ofTwist = (world: World, factory: Factory, shift: Shift): ParameterAlarm[] =>
  workingMachines(world, factory, 'WP_Spinning').flatMap(machine =>
    weakTwistOn(world, machine, shift)
      .filter(({ twistNum }) => twistNum < minTwist)
      .map(({ backwardDingCode: spindle, twistNum, startTime, endTime }) => ({
        type: 2,
        place: `细纱${partitions[partitionOf(machine)]}`,
        machine,
        standard: `${spindle}/${turns}`,
        actual: `${spindle}/${twistNum}`,
        text: '锭子捻度偏低',
        from: readTime(startTime),
        to: endTime ? readTime(endTime) : undefined,
      })),
  )

/** Number of times that a winding spindle may cut freshly joined yarn in a shift. The next cut raises an alarm. */
const maxCuts = 6

const ofSpindles = (world: World, factory: Factory, shift: Shift): ParameterAlarm[] =>
  workingMachines(world, factory, 'WP_Winding').flatMap(machine => troublesOn(world, machine, shift)
    .filter(({ kind, times }) => kind === '反复切纱' && times > maxCuts)
    .map(({ spindle, times, moments }) => {
      // The index counts from zero, so `moments[6]` is the seventh cut, the first one over the
      // limit. The filter on `times` above ensures that there were that many.
      const from = moments[maxCuts]!
      const to = addTime(from, world.random(`cutting ${machine.machineId} ${from.getTime()}`).whole(3, 50) * MINUTE)
      return { type: 4, place: '自络', machine, standard: `${spindle}/≤${maxCuts}`, actual: `${spindle}/${times}`, text: '单锭切纱过多', from, to }
    }))

/** Alarms of winding machines that found bobbins with the wrong yarn or of unknown origin. */
function ofWinders(world: World, factory: Factory, shift: Shift): ParameterAlarm[] {
  // Both kinds of alarm take their numbers from this one generator in turn, so an extra draw or
  // another order shifts the values of the alarms that follow.
  const chance = world.random(`tracking ${factory.factoryCode} ${shift.number}`)
  const own = yarnOf(factory, shift).count
  // Any yarn with a different count can serve as the wrong one. The mill needs at least two
  // counts, or this throws.
  const other = yarnsOf(factory).find(({ count }) => count !== own)!.count
  // `tell` is a function so that each alarm of type 6 draws its own number. The draw starts at 4,
  // which keeps it above the limit of 3.
  const kinds = [
    { type: 3, most: 2, tell: () => ({ standard: `${own}S`, actual: `${other}S`, text: '管纱品种不符' }) },
    { type: 6, most: 7, tell: () => ({ standard: '≤3', actual: String(chance.whole(4, 12)), text: '管纱来源无法识别' }) },
  ] as const
  return kinds.flatMap(({ type, most, tell }) =>
    Array.from({ length: chance.whole(0, most) }, () => {
      const from = addTime(shift.start, chance.whole(0, 719) * MINUTE)
      return {
        type,
        place: '自络',
        machine: chance.pick(workingMachines(world, factory, 'WP_Winding')),
        from,
        to: addTime(from, chance.whole(3, 50) * MINUTE),
        ...tell(),
      }
    }),
  )
}

export default endpoints({
  'GET admin/acAlarmLog/getAlarmList': call => {
    const { world, query } = call
    const [factory, shift, now] = [requestedFactory(call), requestedShift({ world, query }), world.now()]
    // The sources cover the shift without regard to the present, so alarms that start later are
    // removed here. An end that still lies ahead is written as empty, which shows the alarm as
    // ongoing.
    return [ofAir, ofTwist, ofSpindles, ofWinders].flatMap(alarms => alarms(world, factory, shift)).filter(({ from }) => from <= now)
      .map(({ type, place, machine, standard, actual, text, from, to }) => ({
        alarmType: String(type),
        processLocName: place,
        machineNo: machine.machineNo,
        setValue: standard,
        realValue: actual,
        alarmInfo: text,
        alarmStartTime: writeTime(from),
        alarmEndTime: to && to < now ? writeTime(to) : '',
      }))
  },

  /**
   * The machines that call a yarn pusher. They will stop soon, since full packages have to be taken away or empty
   * tubes are missing.
   */
  'GET mesmultidata/worktable/{jobType}/yarnPushWarningList': call => {
    const { world, query } = call
    const factory = requestedFactory(call)
    const shift = requestedShift({ world, query })
    const chance = world.random(`pushes ${factory.factoryCode} ${shift.number}`)
    return Array.from({ length: chance.whole(30, 60) }, () => {
      // Draws the process first and a machine of it second, so a process with many machines is not
      // called more often than one with few. The same machine can be drawn repeatedly.
      const machine = chance.pick(workingMachines(world, factory, chance.pick(Object.keys(pushes))))
      return {
        machine,
        content: chance.pick(pushes[machine.process.code]!),
        at: addTime(shift.start, chance.whole(0, 719) * MINUTE),
      }
    })
      .filter(({ at }) => at <= world.now())
      .map(({ machine, content, at }) => ({
        warnMachineNo: machine.machineNo,
        workProcedureName: machine.process.name,
        content,
        warnTime: writeTime(at),
      }))
  },
})
