/*
 * Runs the daily machine inspections, from the waiting list to the finished checklist. Starting
 * one records the time and the worker, saving stores interim results, and submitting ends it once
 * no item is left open. The lists, statistics and ranking build on inspectionsFor, which gathers a
 * day's inspections from the user's places, while the changing endpoints go through inspectionFor,
 * which checks one inspection and the user's role. Changes aren't made in place: a new object is
 * built from the old one and handed to keep, after the checks have passed.
 */
import { MINUTE, writeTime } from '../clock'
import { endpoints, refuse, type SignedInCall } from '../endpoints'
import { sum, tenths } from '../figures'
import { type Inspection, isAbnormal, type Item, statusOf } from '../world/inspections/inspection'
import { inspectionBy, inspectionsOf, inspectors, keep } from '../world/inspections/store'
import { plateOf } from '../world/machines/machines'
import { people } from '../world/people/people'
import { createReport } from '../world/tasks/reports'
import { looksAfter, placesOf, taskFor } from '../world/tasks/scope'
import { ranked } from '../world/tasks/workers'

type Call = SignedInCall

const nameOf = ({ machine }: Inspection) => `${plateOf(machine)}号机台`

/**
 * The machine inspections of a day in the user's workshops: the user's own running one first, then those that colleagues
 * are doing, the waiting and the finished ones.
 */
function inspectionsFor({ world, user, query: { workDate = '', workProcedureId, completeWorkCode } }: Call): Inspection[] {
  // Lower values come first: -1 for the user's own running inspection, then 0 for status "1"
  // (running), 1 for "0" (waiting) and 2 for "2" (finished).
  const placeOf = (inspection: Inspection) =>
    inspection.worker === user && statusOf(inspection) === '1' ? -1 : ['1', '0', '2'].indexOf(statusOf(inspection))
  // A place adds inspections only if its crew has a mechanic role that inspects. Without a
  // workProcedureId or completeWorkCode, the matching filter lets everything pass; with a
  // completeWorkCode, only finished inspections of that worker remain. The filters return new
  // arrays, so sorting doesn't reorder the store's list.
  return placesOf(user)
    .flatMap(({ factory, crew }) =>
      crew.mechanics.some(role => inspectors.includes(role)) ? inspectionsOf(world, factory, crew.department, workDate) : [],
    )
    .filter(({ machine }) => !workProcedureId || machine.process.id === workProcedureId)
    .filter(({ ended, worker }) => !completeWorkCode || (ended && worker!.workCode === completeWorkCode))
    .sort((one, other) => placeOf(one) - placeOf(other))
}

const row = (inspection: Inspection) => {
  const { id, machine, day, started, ended } = inspection
  return {
    id,
    machineNo: plateOf(machine),
    machineName: machine.machineName,
    workProcedureId: machine.process.id,
    processName: machine.process.code,
    process: machine.process.name,
    planDate: day,
    startTime: writeTime(started),
    endTime: writeTime(ended),
    status: statusOf(inspection),
    isException: isAbnormal(inspection),
  }
}

/** The response fields that name the machine of an inspection, and tell when the inspection ended. */
const headOf = ({ machine, ended }: Inspection) => ({
  machineNo: plateOf(machine),
  machineName: machine.machineName,
  processName: machine.process.code,
  endTime: writeTime(ended),
})

/** Finds a machine inspection by its id. Refuses users from other workshops, and users who don't inspect machines. */
function inspectionFor({ world, user }: Call, id: unknown): Inspection {
  const inspection = inspectionBy(world, String(id))
  // An unknown id and a machine outside the user's care get the same answer. The role is checked
  // after that.
  if (!inspection || !looksAfter(user, inspection.machine)) return refuse('未找到该巡检任务')
  return inspectors.includes(user.post.roleCode) ? inspection : refuse('您没有巡检权限')
}

/**
 * Guards the steps that need an inspection in progress. It doesn't compare the worker with the
 * user, so a colleague with the inspector role can continue or finish an inspection that someone
 * else started.
 */
function runningInspectionFor(call: Call, id: unknown): Inspection {
  const inspection = inspectionFor(call, id)
  if (!inspection.started) refuse(`${nameOf(inspection)}还没有开始巡检`)
  if (inspection.ended) refuse(`${nameOf(inspection)}已由${inspection.worker!.name}完成巡检`)
  return inspection
}

/** Copies the submitted results into the items of an inspection. An item that was reported for repair stays abnormal. */
const withResults = ({ items }: Inspection, sent: unknown): Item[] => items.map(item => {
  // An item that the request leaves out falls back to itself and so keeps its earlier result. The
  // same happens to all items if the request holds no array.
  const { checkResult } = (Array.isArray(sent) ? sent as Partial<Item>[] : []).find(({ itemCode }) => itemCode === item.itemCode) ?? item
  // Only the numbers 0 and 1 count as results. Anything else, even the text "1", becomes null,
  // which submit treats as not yet checked.
  return item.repairReportId ? item : { ...item, checkResult: checkResult === 0 || checkResult === 1 ? checkResult : null }
})

export default endpoints({
  'GET mesmultidata/machineInspection/{jobType}/inspectionStats': call => {
    const all = inspectionsFor(call)
    const done = all.filter(({ ended }) => ended)
    const count = (status: string) => all.filter(inspection => statusOf(inspection) === status).length
    // Ended inspections also have a start time, because submit accepts only started ones.
    const minutes = sum(done, ({ started, ended }) => (ended!.getTime() - started!.getTime()) / MINUTE)
    // Without finished inspections the average is null, since 0 / 0 would give NaN. Two that took
    // 10 and 15 minutes give 25 / 2 = 12.5.
    return {
      avgDurationInMinutes: done.length ? tenths(minutes / done.length) : null,
      totalCount: all.length,
      notStartedCount: count('0'),
      inspectingCount: count('1'),
      inspectedCount: count('2'),
      list: all.map(row),
    }
  },

  'GET mesmultidata/machineInspection/{jobType}/detailList': call =>
    inspectionsFor(call)
      .filter(inspection => !call.query.statusList || call.query.statusList.split(',').includes(statusOf(inspection)))
      .map(row),

  'GET mesmultidata/machineInspection/{jobType}/detail/{id}': call => {
    const inspection = inspectionBy(call.world, call.params.id)
    // Reading doesn't require the inspector role, unlike inspectionFor, so others who look after
    // the machine can open the checklist too.
    if (!inspection || !looksAfter(call.user, inspection.machine)) return refuse('未找到该巡检任务')
    const { id, machine: { machineId, machineCode }, items } = inspection
    return { ...headOf(inspection), id, machineId, machineCode, itemList: items }
  },

  'GET mesmultidata/machineInspection/{jobType}/detailByMachineNoAndDate': call => {
    // The list is already sorted, so if the machine has several inspections that day, the user's
    // own running one wins.
    const inspection = inspectionsFor(call).find(({ machine }) => plateOf(machine) === call.query.machineNo)
    if (!inspection) return undefined
    return { ...headOf(inspection), itemList: inspection.items.map(({ itemName, checkResult }) => ({ itemName, checkResult })) }
  },

  'GET mesmultidata/machineInspection/{jobType}/rank': call => {
    const done = inspectionsFor(call).filter(({ ended }) => ended)
    const places = placesOf(call.user)
    // Factory and department must match within the same place. Starting from the staff, not from
    // the inspections, also gives colleagues who finished nothing a count of 0.
    const staff = people(call.world).filter(({ post, factory }) => inspectors.includes(post.roleCode)
      && places.some(place => place.factory === factory && place.crew.department === post.department))
    return ranked(staff.map(person => [person, done.filter(({ worker }) => worker === person).length] as const))
      .map(({ rankNo, jobNumber, userName, total }) => ({ rank: rankNo, workCode: jobNumber, name: userName, completedCount: total }))
  },

  'PUT mesmultidata/machineInspection/{jobType}/start/{id}': call => {
    const inspection = inspectionFor(call, call.params.id)
    // This has to come before the next check, which would refuse the repeated request. Returning
    // early also keeps the first start time.
    if (inspection.started && inspection.worker === call.user && !inspection.ended) return // The app has sent the same request twice.
    if (inspection.started) refuse(`${nameOf(inspection)}已由${inspection.worker!.name}开始巡检`)
    keep(call.world, { ...inspection, started: call.world.now(), worker: call.user })
  },

  'PUT mesmultidata/machineInspection/{jobType}/save': call => {
    const inspection = runningInspectionFor(call, call.body.id)
    keep(call.world, { ...inspection, items: withResults(inspection, call.body.itemList) })
  },

  'PUT mesmultidata/machineInspection/{jobType}/submit': call => {
    const inspection = runningInspectionFor(call, call.body.id)
    const items = withResults(inspection, call.body.itemList)
    // Counts after merging, so results from earlier saves are included: with five items, three
    // saved and one sent now, one is still open and nothing is stored.
    const open = items.filter(({ checkResult }) => checkResult === null).length
    if (open) refuse(`还有${open}项未勾选`)
    // The person who submits becomes the worker, even if a colleague started, and so gets the
    // credit in the ranking.
    keep(call.world, { ...inspection, items, ended: call.world.now(), worker: call.user })
  },

  /** Creates a repair task for an item of the checklist that was found abnormal. */
  'POST mesmultidata/machineInspection/{jobType}/saveRepairReport': call => {
    const inspection = runningInspectionFor(call, call.body.planId)
    const faultyItem = inspection.items.find(({ itemCode }) => itemCode === call.body.itemCode) ?? refuse('未找到该巡检项目')
    // Checked before createReport, so that a second request for the same item doesn't create
    // another task.
    if (faultyItem.repairReportId) refuse(`该项已由${taskFor(call, faultyItem.repairReportId).reporter!.name}报修`)
    // The machineId comes after the spread body and therefore replaces one sent by the app. The
    // task must exist before the item is kept, because its id marks the item as reported.
    const { taskId } = createReport({ ...call, body: { ...call.body, machineId: inspection.machine.machineId } })
    keep(call.world, {
      ...inspection,
      items: inspection.items.map(item => (item === faultyItem ? { ...item, checkResult: 0, repairReportId: taskId } : item)),
    })
  },
})
