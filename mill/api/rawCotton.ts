/*
 * Serves the requests about plates of raw cotton bales on bale pluckers: which machines a user can
 * load, laying out, listing and drawing plates, and ending them or booking them out. The handlers
 * that change something check the role first, then look up the side or plate and check its state,
 * and only then pass a new object to `keepPlate`. A plate's state is worked out by `stateOf` for
 * the current time of `world`, so it has to be asked for anew on each request.
 */
import { readSpan, writeTime } from '../clock'
import { endpoints, FileAnswer, open, refuse, type SignedInCall } from '../endpoints'
import { batchesOf, drawBales } from '../world/cotton/bales'
import {
  keepPlate,
  letterOf,
  operatorOf,
  type Plate,
  plateBy,
  platesBetween,
  pluckerOf,
  runningOn,
  type Setting,
  settingOf,
  sidesIn,
  stateOf,
  tonsOf,
  timeUsedUp,
} from '../world/cotton/plates'
import type { Machine } from '../world/machines/machines'
import { requestedFactory, worksFor } from '../world/people/people'

type Call = Pick<SignedInCall, 'world' | 'user'>

const isOperator = ({ user }: Call) => user.post.roleCode === 'QHDCG_USER'
/**
 * These two roles book cotton out and complete plates by hand. Loading and cancelling are left to
 * operators, so neither check can stand in for the other.
 */
const canBookCotton = ({ user }: Call) => ['YYCZ_USER', 'SCZG_USER'].includes(user.post.roleCode)

function plateRow({ world }: Pick<Call, 'world'>, plate: Plate) {
  // Booking out shows in a row only once the plate is completed. A cancelled plate that is booked
  // out still reads as cancelled.
  const state = stateOf(plate, world.now())
  // The order number takes ten digits of the start time. If `writeTime` gives 2031-04-05 06:07:08,
  // the digits are 20310405060708 and the slice keeps 3104050607, so seconds are lost; the side's
  // letter and the machine number follow.
  return {
    id: plate.id,
    name: pluckerOf(plate.side),
    orderNo: writeTime(plate.started).replace(/\D/g, '').slice(2, 12) + letterOf(plate.side) + plate.side.machineNo,
    weight: tonsOf(plate),
    pluckerSide: letterOf(plate.side),
    startTime: writeTime(plate.started),
    pluckerOrderStatus: state === 'Completed' && plate.isBookedOut ? 'Outbound' : state,
  }
}

/**
 * A plate of a factory that the user doesn't work for gets the same refusal as an unknown id, so
 * the answer doesn't tell the two apart.
 */
function plateFor({ world, user }: Call, id: string): Plate {
  const plate = plateBy(world, id)
  return plate && worksFor(user, plate.side.factory) ? plate : refuse('未找到该上盘单')
}

/**
 * The bale pluckers that the user can load, keyed by id. Each has two sides, which share the id. Empty for users who
 * aren't operators of pluckers.
 */
function pluckersOf(call: Call) {
  const pluckers = new Map<string, Machine[]>()
  if (isOperator(call)) for (const side of sidesIn(call.world, call.user.factory)) {
    const id = `${call.user.factory.factoryCode}-plucker-${side.machineNo}`
    // The order of the sides matters: orders pick a side by its index in this array, and
    // `pluckerRow` reads the first as A and the second as B.
    pluckers.set(id, [...pluckers.get(id) ?? [], side])
  }
  return pluckers
}

function pluckerRow({ world }: Call, machineId: string, sides: readonly Machine[]) {
  // True means that the side is free to load, not that an order exists on it.
  const [a, b] = sides.map(side => !runningOn(world, side))
  // The cast holds because `pluckersOf` creates an entry only together with its first side.
  const [{ factory, machineNo }] = sides as [Machine]
  return {
    machineId,
    machineNumber: machineNo,
    machineName: pluckerOf(sides[0]!),
    factoryCode: factory.factoryCode,
    workshopCode: 'QSL',
    isPluckerOrder: !!a || !!b,
    isAPluckerOrder: a,
    isBPluckerOrder: b,
    ...settingOf(world, sides[0]!),
  }
}

/**
 * The parameter's type is only a promise, since the values come from a request body, hence the
 * check with `typeof`. The result is built from three named fields, so nothing else from the body
 * gets into the plate when the setting is spread there.
 */
function readSetting({ upperLimitHeight, lowerLimitHeight, range }: Setting): Setting {
  const isLength = (value: unknown, most: number) => typeof value === 'number' && value >= 0 && value <= most
  // Heights may be 0 to 3000. The range may be at most 100 and, because of the last test, not 0.
  if (!isLength(upperLimitHeight, 3000) || !isLength(lowerLimitHeight, 3000) || !isLength(range, 100) || !range) refuse('行程或高度无效')
  if (lowerLimitHeight >= upperLimitHeight) refuse('下限高度必须低于上盘高度')
  return { upperLimitHeight, lowerLimitHeight, range }
}

function refuseEnded({ world }: Call, plate: Plate) {
  const state = stateOf(plate, world.now())
  if (state === 'Canceled') refuse('该上盘单已撤销')
  if (state === 'Completed') refuse('该上盘单已完成')
}

export default endpoints({
  'GET mesmultidata/plucker/tasks': call => ({
    pluckerTaskOutput: [{ machineItems: [...pluckersOf(call)].map(([id, sides]) => pluckerRow(call, id, sides)) }],
    currLoginUserEmployeeName: call.user.name,
    currLoginUserEmployeeId: call.user.userId,
    currLoginUserDefaultDepartmentId: call.user.factory.factoryCode,
  }),

  'GET mesmultidata/plucker/records': call => {
    const [from, to] = readSpan(call.query.startTime, call.query.endTime)
    return platesBetween(call.world, sidesIn(call.world, requestedFactory(call)), from, to).map(plate => plateRow(call, plate))
  },

  'GET mesmultidata/plucker/records/{id}': call => {
    const plate = plateFor(call, call.params.id)
    const { upperLimitHeight, lowerLimitHeight, isBookedOut, id } = plate
    // The row is spread first so that the plain state replaces its status here. Booking out is
    // reported separately in `orderAddonsStatus`.
    return {
      recordInfo: {
        ...plateRow(call, plate),
        pluckerOrderStatus: stateOf(plate, call.world.now()),
        orderAddonsStatus: isBookedOut ? 'Outbound' : '',
        employeeName: operatorOf(call.world, plate)?.name,
        upperLimitHeight,
        lowerLimitHeight,
        baleArrangementDiagram: `/api/mesmultidata/plucker/diagram/${id}`,
      },
      batchList: batchesOf(call.world, plate),
    }
  },

  // Needs no login, since `<img>` elements load pictures from this address without the user's token.
  'GET mesmultidata/plucker/diagram/{id}': open(({ world, params }) => {
    // Without a login there is no user to check a factory against, so this uses `plateBy` instead
    // of `plateFor`.
    const { id } = params as { id: string }
    return new FileAnswer(Buffer.from(drawBales(world, plateBy(world, id) ?? refuse('排包图不存在', 404))), 'image/svg+xml', `${id}.svg`)
  }),

  /**
   * Lays out bales for one side of a plucker.
   * Body: { machineId: id of the plucker, pluckerSide: 0 for A or 1 for B, employeeId: the user's own id, range:
   * metres, upperLimitHeight: millimetres, lowerLimitHeight: millimetres }
   */
  'POST mesmultidata/plucker/orders': call => {
    const { world, user, body } = call
    if (!isOperator(call)) refuse('只有清花挡车工可以上盘')
    if (String(body.employeeId) !== user.userId) refuse('只能为自己上盘')
    // An unknown machine, one outside the user's factory and a side that doesn't exist all end in
    // this refusal.
    const side = pluckersOf(call).get(body.machineId)?.[body.pluckerSide] ?? refuse('请选择抓棉机和抓取面')
    const setting = readSetting(body)
    if (runningOn(world, side)) refuse(`${pluckerOf(side)}${letterOf(side)}面还有未抓完的原棉`)
    // Read once, so that the id, the start and the planned end rest on the same moment.
    const started = world.now()
    keepPlate(world, {
      id: `${side.machineId}-${started.getTime()}`,
      side,
      orderedBy: user,
      ...setting,
      started,
      ended: timeUsedUp(started, setting),
    })
  },

  'POST mesmultidata/plucker/orders/cancel/{id}': call => {
    if (!isOperator(call)) refuse('只有清花挡车工可以撤销')
    const plate = plateFor(call, call.params.id)
    refuseEnded(call, plate)
    // The planned end is replaced by the present moment, since the plate stops early.
    keepPlate(call.world, { ...plate, isCancelled: true, ended: call.world.now() })
  },

  /** Books the cotton of a plate out of the store. Cancelled plates can be booked out as well. */
  'POST mesmultidata/plucker/orders/complete/{id}': call => {
    if (!canBookCotton(call)) refuse('您不能办理过棉出库')
    const plate = plateFor(call, call.params.id)
    // Only a second booking is refused; the state isn't looked at.
    if (plate.isBookedOut) refuse('该上盘单已出库')
    keepPlate(call.world, { ...plate, isBookedOut: true })
  },

  'POST mesmultidata/plucker/orders/manual-complete/{id}': call => {
    if (!canBookCotton(call)) refuse('您不能手动完成')
    const plate = plateFor(call, call.params.id)
    refuseEnded(call, plate)
    keepPlate(call.world, { ...plate, isCompleted: true, ended: call.world.now() })
  },
})
