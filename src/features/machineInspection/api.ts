import dayjs from 'dayjs'
import { apiGet, apiPost, apiPut, formatShiftLabel, listOf, listOrEmpty, number, path, record, text, textOrEmpty, type Read } from '@/core'
import { useShiftStore } from '@/kit'
import { isFaultReported, type Fault } from '@/shared/faults'
import { t } from '@/texts'
import { readChecklist, readInspection, type Checklist, type Inspection, type Item } from './model'

const url = (name: string) => `mesmultidata/machineInspection/{jobType}/${name}`

type Day = { workDate: string, workProcedureId?: string }

const readInspectionStats = record({
  avgDurationInMinutes: text,
  totalCount: number,
  notStartedCount: number,
  inspectingCount: number,
  inspectedCount: number,
  list: listOf(readInspection),
})

export const getStats = (params: Day) => apiGet({ url: url('inspectionStats'), params }, readInspectionStats)

/**
 * Returns the inspections that are still under way from the day before, if `workDate` is the running day. A new day
 * begins at 09:30, maybe during an inspection.
 */
async function getUnfinished({ workDate, ...params }: Day): Promise<Inspection[]> {
  const [today, dayBefore] = useShiftStore().dailyShiftSchedule
  if (!dayBefore || workDate !== today?.planStartTime) return []
  const { planStartTime } = dayBefore
  const asked = { ...params, workDate: planStartTime, statusList: '1' }
  const listed = await apiGet({ url: url('detailList'), params: asked }, listOrEmpty(readInspection))
  return listed.filter(({ status }) => status === '1').map(inspection => ({ ...inspection, earlierShift: formatShiftLabel(planStartTime) }))
}

/** Returns the figures of a day, and its inspections after the unfinished ones of the day before. */
export async function getRound(day: Day): ReturnType<typeof getStats> {
  const [stats, unfinished] = await Promise.all([getStats(day), getUnfinished(day)])
  return { ...stats, list: [...unfinished, ...stats?.list ?? []] }
}

/** Returns all inspections of a day or, with `completeWorkCode`, those that this worker has finished on that day. */
export const getInspections = (params: Day & { completeWorkCode?: string }) =>
  apiGet({ url: url('detailList'), params: { ...params, statusList: params.completeWorkCode && '2' } }, listOf(readInspection))

/** Returns the inspections of a day, after the unfinished inspections of the day before. */
export async function getAllInspections(day: Day) {
  const [unfinished, ofDay] = await Promise.all([getUnfinished(day), getInspections(day)])
  return [...unfinished, ...ofDay ?? []]
}

export async function getChecklist(id: string): Promise<Checklist | undefined> {
  const checklist = await apiGet(url(path`detail/${id}`), readChecklist)
  return checklist && { ...checklist, id }
}

export const getChecklistOf = (params: Day & { machineNo: string }) =>
  apiGet({ url: url('detailByMachineNoAndDate'), params }, readChecklist)

const readRankedInspector = record({ rank: number, workCode: textOrEmpty, name: textOrEmpty, completedCount: number })
export type RankedInspector = Read<typeof readRankedInspector>

export const getRanking = (params: Day) => apiGet({ url: url('rank'), params }, listOf(readRankedInspector))

/** Starts an inspection. The back end refuses this if a colleague has started the same one. */
export const start = ({ id }: Inspection) => apiPut({ url: url(path`start/${id}`) })

interface Ticks { id: string, itemList: readonly Item[] }

export const save = (ticks: Ticks) => sendTicks('save', ticks)
export const finish = (ticks: Ticks) => sendTicks('submit', ticks)

async function sendTicks(name: 'save' | 'submit', ticks: Ticks) {
  // The back end finds the item of a result by its code. The result of an item without a code would be lost.
  if (ticks.itemList.some(({ itemCode }) => !itemCode)) throw new Error(t('request_module.incomplete'))
  return apiPut({ url: url(name), data: { ...ticks, itemList: ticks.itemList.map(withResult) } })
}

/** Returns an item as the back end has sent it, with its present result. */
const withResult = ({ received, ...item }: Item) =>
  ({ ...item, ...received, checkResult: item.checkResult, repairReportId: item.repairReportId })

export async function areSaved({ id, itemList }: Ticks) {
  const saved = (await getChecklist(id))?.itemList ?? []
  return itemList.every(({ itemCode, checkResult }) => saved.some(item => item.itemCode === itemCode && item.checkResult === checkResult))
}

/**
 * Whether the user has finished an inspection. Inspections don't name their worker, so the function searches the list
 * of inspections that the user has finished.
 */
export async function isFinishedBy(workCode: string, { id }: Ticks) {
  const { endTime } = await getChecklist(id) ?? {}
  if (!endTime) return false
  // The inspection may be listed on the day before, since a night shift ends on the next day.
  const days = [0, 1].map(before => dayjs(endTime).subtract(before, 'day').format('YYYY-MM-DD'))
  const lists = await Promise.all(days.map(workDate => getInspections({ workDate, completeWorkCode: workCode })))
  return lists.flat().some(inspection => inspection?.id === id)
}

interface ItemFault extends Fault { inspection: Checklist, itemCode: string }

export function reportItem({ inspection, itemCode, ...fault }: ItemFault) {
  const item = inspection.itemList?.find(one => one.itemCode === itemCode)
  return apiPost({
    url: url('saveRepairReport'),
    data: {
      planId: inspection.id,
      itemCode: item ? withResult(item).itemCode : itemCode,
      machineId: inspection.machineId || null,
      machineName: inspection.machineName || null,
      machineNo: inspection.machineNo || null,
      machineCode: inspection.machineCode || null,
      ...fault,
    },
  })
}

/**
 * Whether the request to repair an item has arrived. It is recognised by its photos, since a colleague may have
 * reported the same item.
 */
export const isReported = ({ faultFiles }: ItemFault) => isFaultReported({ faultFiles })
