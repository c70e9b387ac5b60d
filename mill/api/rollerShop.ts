/*
 * Serves the roller shop's records of dust cleanings, roller faults and regrinds of spinning
 * frames. Each save checks the user's role first, then the input, and at last appends to a list
 * kept in the world, so a refused request leaves nothing behind. The lists of cleanings and faults
 * merge these saved records with generated ones at every read, while regrinds are read through one
 * call per machine and roller type. Which mills and whose records a user sees depends on the role
 * code of the post.
 */
import { DAY, latestFirst, readSpan, readTime, writeDay, writeTime } from '../clock'
import { rollerFaults, rollerTypes } from '../data/rollers'
import { chosen, endpoints, refuse, type SignedInCall } from '../endpoints'
import { range } from '../lists'
import type { World } from '../world'
import { type Machine, machinesIn, plateOf } from '../world/machines/machines'
import { workingMachines } from '../world/output/work'
import type { Factory } from '../world/people/factories'
import { factoriesFor, people, type Person, requestedFactories } from '../world/people/people'
import {
  type DustCleaning, generateAnomalies, generateCleanings, recordedAnomalies, recordedCleanings, recordedRegrinds, regrindsOf,
} from '../world/rollers/records'
import { daysOfMonth } from '../world/shifts/roster'
import { shiftAt, shiftOf } from '../world/shifts/shifts'

/**
 * All three role codes may read faults and regrinds. Writing is split: the repairer and the maker
 * save faults, the maker alone saves regrinds, and the foreman alone reads and saves dust
 * cleanings.
 */
const shop = { repairer: 'PKKXG_USER', maker: 'PKZZG_USER', foreman: 'PKGDZ_USER' }

/** The mills whose records the user wants to see. Refuses users who don't work in the roller shop. */
const requestedMills = (call: SignedInCall): Factory[] =>
  Object.values(shop).includes(call.user.post.roleCode) ? requestedFactories(call) : refuse('您不能查看皮辊室的记录')

/** The number of a machine. If a list covers several mills, the name of the mill is added, since the numbers repeat. */
const labelIn = (mills: readonly Factory[], { factory, ...machine }: Machine) =>
  mills.length > 1 ? `${factory.factoryName} ${plateOf(machine)}` : plateOf(machine)

/** Finds the machine that a new record is about. Refuses machines in mills for which the user doesn't work. */
function requestedMachine({ world, user, body }: SignedInCall, processes: readonly string[]): Machine {
  // The mill is looked up among the user's own factories, so a code of another mill ends here,
  // before any machine is searched.
  const factory = factoriesFor(user).find(({ factoryCode }) => factoryCode === body.factoryCode) ?? refuse('请选择工厂')
  // The search covers the given processes in this one mill. A machine of another process is
  // therefore refused in the same way as an unknown id.
  return processes.flatMap(code => machinesIn(world, factory, code)).find(({ machineId }) => machineId === body.machineId) ?? refuse('请选择机台')
}

/**
 * Returns the month's cleanings by everyone who holds the same post in the same park as the user,
 * latest day first. Both the list and the details endpoint go through here, so the role check and
 * the park limit hold for both.
 */
function cleaningsIn({ world, user }: SignedInCall, yearMonth: string | undefined): DustCleaning[] {
  if (user.post.roleCode !== shop.foreman) refuse('您不能查看掏粉尘记录')
  const days = daysOfMonth(yearMonth)
  const recorders = people(world).filter(({ post, factory }) => post === user.post && factory.parkCode === user.factory.parkCode)
  const before = recorders.flatMap(recorder => days.flatMap(day => generateCleanings(world, recorder, day)))
  // Saved records have to pass the same day and recorder limits that the generated ones meet by
  // construction. The spread builds a new array, so sorting doesn't reorder the stored list.
  // Records of the same day are ordered by the time of writing, latest first.
  return [...recordedCleanings(world).filter(({ day, recorder }) => days.includes(day) && recorders.includes(recorder)), ...before]
    .sort((one, other) => other.day.localeCompare(one.day) || other.written.getTime() - one.written.getTime())
}

const row = ({ id, day, recorder, files, written }: DustCleaning) =>
  ({ id, recordDate: day, recordUserName: recorder.name, createTime: writeTime(written), attachIds: files })

/**
 * The foreman is left out: that role reads everybody's faults but doesn't write any.
 */
const canWrite = ({ post }: Person) => [shop.repairer, shop.maker].includes(post.roleCode)

/**
 * Both regrind reads walk this list, so they find a regrind only if its frame is among the working
 * machines of the requested mills.
 */
const framesOf = (world: World, mills: readonly Factory[]) => mills.flatMap(mill => workingMachines(world, mill, 'WP_Spinning'))

export default endpoints({
  'GET mesmultidata/dustCleaningRecord/list': call =>
    cleaningsIn(call, call.query.yearMonth).slice(0, Number(call.query.limit) || undefined).map(row),

  'GET mesmultidata/dustCleaningRecord/{id}': call => {
    const { id } = call.params
    // A saved record knows its day. For other ids the last ten characters are taken as the day: an
    // id that ends in 2024-03-05 leads to the month 2024-03, whose cleanings are then searched for
    // the full id.
    const day = recordedCleanings(call.world).find(cleaning => cleaning.id === id)?.day ?? id.slice(-10)
    // The pattern keeps ids without a day at their end from reaching the month search; they give
    // false and so end in the refusal below.
    const cleaning = /^\d{4}-\d{2}-\d{2}$/.test(day) && cleaningsIn(call, day.slice(0, 7)).find(cleaning => cleaning.id === id)
    return cleaning ? row(cleaning) : refuse('未找到该记录')
  },

  /**
   * Saves a record of dust removed from machines.
   * Body: { recordDate, attachIds: ids of photos and films, joined by commas }
   */
  'POST mesmultidata/dustCleaningRecord/save': ({ world, user, body }) => {
    if (user.post.roleCode !== shop.foreman) refuse('只有皮辊工段长可以提交掏粉尘记录')
    // Reading and rewriting the date brings it into the year-month-day form that writeDay gives,
    // so days can be compared as plain strings. Today itself is allowed.
    const day = writeDay(readTime(String(body.recordDate)))
    const written = world.now()
    if (day > writeDay(written)) refuse('日期不能晚于今天')
    const files = typeof body.attachIds === 'string' && body.attachIds ? body.attachIds : refuse('请上传图片或视频')
    // This id ends in the digits of a timestamp, not in a day, which is why the details endpoint
    // asks the store for the day first.
    recordedCleanings(world).push({ id: `${user.workCode}-${written.getTime()}`, day, recorder: user, files, written })
  },

  'GET mesmultidata/rollerLog/list': call => {
    const { world, user, query } = call
    const mills = requestedMills(call)
    const [from, to] = readSpan(query.startTime, query.endTime, 2 * DAY)
    // Faults are generated per person and shift, so the span is turned into shift numbers. The
    // first and last shift may reach beyond the span; the comparison with `from` and `to` below
    // cuts off what lies outside.
    const shifts = range(shiftAt(world, from).number, shiftAt(world, to).number).map(number => shiftOf(world, number))
    const before = people(world).filter(canWrite).flatMap(person => shifts.flatMap(shift => generateAnomalies(world, person, shift)))
    // The foreman sees the faults of all recorders in the requested mills, other users just their
    // own. Both ends of the span are included.
    const found = [...recordedAnomalies(world), ...before].filter(({ machine, recorder, found }) => mills.includes(machine.factory)
      && (user.post.roleCode === shop.foreman || recorder === user) && found >= from && found <= to)
    // A limit that is missing, zero or not a number becomes undefined, and slice then returns the
    // whole list.
    return found.sort(latestFirst(({ found }) => found)).slice(0, Number(query.limit) || undefined)
      .map(({ id, machine, text, recorder, found }) => ({
        id,
        machineNo: labelIn(mills, machine),
        workProcedure: machine.process.name,
        errorText: text,
        recordUserName: recorder.name,
        createTime: writeTime(found),
      }))
  },

  /**
   * Saves a fault that a worker found at a machine's rollers.
   * Body: { factoryCode, machineId, errorText }
   */
  'POST mesmultidata/rollerLog/save': call => {
    const { world, user, body } = call
    if (!canWrite(user)) refuse('您不能记录皮辊异常')
    // The keys of the fault table are the process codes whose machines can be chosen here.
    const machine = requestedMachine(call, Object.keys(rollerFaults))
    // Text of blanks alone is refused, but accepted text is stored as it was sent, without
    // trimming.
    const text = typeof body.errorText === 'string' && body.errorText.trim() ? body.errorText : refuse('请填写异常情况')
    const found = world.now()
    recordedAnomalies(world).push({ id: `${user.workCode}-${found.getTime()}`, machine, text, recorder: user, found })
  },

  /**
   * The spinning frames whose rollers were reground this year, with the days of these regrinds by month. The frame
   * with the latest regrind comes first.
   */
  'GET mesmultidata/rollerRegrindLog/board': call => {
    const { world, query } = call
    const mills = requestedMills(call)
    const type = chosen(query.type, ...Object.keys(rollerTypes))
    const year = writeDay(world.now()).slice(0, 4)
    // Frames without a regrind this year are dropped before sorting, which is what makes `at(-1)!`
    // valid. The last entry counts as the latest, so the order relies on regrindsOf returning the
    // oldest first.
    return framesOf(world, mills)
      .map(machine => ({ machine, regrinds: regrindsOf(world, machine, type).filter(({ day }) => day.startsWith(year)) }))
      .filter(({ regrinds }) => regrinds.length)
      .sort(
        ({ regrinds: one }, { regrinds: other }) =>
          other.at(-1)!.day.localeCompare(one.at(-1)!.day) || other.at(-1)!.written.getTime() - one.at(-1)!.written.getTime(),
      )
      .slice(0, Number(query.limit) || undefined)
      .map(({ machine, regrinds }) => ({
        machineNo: labelIn(mills, machine),
        monthDaysMap: Object.fromEntries(Array.from({ length: 12 }, (_, month) => String(month + 1)).flatMap(month => {
          // The month key has no leading zero: for 2024-03-05, both the slice "03" and the key "3"
          // become 3, and the mark gets day 5 and the text 5日.
          const marks = regrinds.filter(({ day }) => Number(day.slice(5, 7)) === Number(month))
            .map(({ id, day }) => ({ id, day: Number(day.slice(8)), dayStr: `${Number(day.slice(8))}日` }))
          // A month without regrinds adds no pair, so its key is missing from the map instead of
          // holding an empty list.
          return marks.length ? [[month, marks]] : []
        })),
      }))
  },

  'GET mesmultidata/rollerRegrindLog/{id}': call => {
    const { world, params } = call
    const mills = requestedMills(call)
    // Regrinds are stored per frame and type, so the id is searched in each such list until one
    // contains it.
    for (const machine of framesOf(world, mills)) for (const type of Object.keys(rollerTypes)) {
      const all = regrindsOf(world, machine, type)
      const place = all.findIndex(({ id }) => id === params.id)
      if (place === -1) continue
      // The position in the list also gives the history. At place 3 there were three earlier
      // regrinds and the last diameter comes from place 2; at place 0 there is no predecessor and
      // the last diameter is null.
      const { id, diameter, day, count, written } = all[place]!
      return {
        id,
        machineNo: labelIn(mills, machine),
        machineName: mills.length > 1 ? `${machine.factory.factoryName} ${machine.machineName}` : machine.machineName,
        lastDiameter: all[place - 1]?.diameter ?? null,
        diameter,
        onMachineDate: day,
        rollerCount: count,
        historyCount: place,
        createTime: writeTime(written),
      }
    }
    return refuse('未找到该复磨记录')
  },

  /**
   * Saves a regrind of a frame's rollers.
   * Body: { type, factoryCode, machineId, diameter: millimetres, onMachineDate, rollerCount }
   */
  'POST mesmultidata/rollerRegrindLog/save': call => {
    const { world, user, body } = call
    if (user.post.roleCode !== shop.maker) refuse('只有皮辊制作工可以提交上机记录')
    const type = chosen(String(body.type), ...Object.keys(rollerTypes))
    const machine = requestedMachine(call, ['WP_Spinning'])
    const { diameter, rollerCount: count } = body
    // The type check refuses numbers sent as text. The negated range also catches NaN, and both 0
    // and 100 are outside it.
    if (typeof diameter !== 'number' || !(diameter > 0 && diameter < 100)) refuse('皮辊直径无效')
    if (!Number.isInteger(count) || count < 1 || count > 9999) refuse('皮辊个数无效')
    const day = writeDay(readTime(String(body.onMachineDate)))
    const written = world.now()
    if (day > writeDay(written)) refuse('上机日期不能晚于今天')
    recordedRegrinds(world).push({
      id: `${machine.machineId}-${type}-${written.getTime()}`,
      machine, type, diameter, day, count, written,
    })
  },
})
