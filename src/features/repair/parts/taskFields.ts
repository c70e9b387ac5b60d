/*
 * Turns a task into labelled rows of details. Each entry of `taskFields` builds one row from a
 * task, so labels are translated and values formatted only when a row is made. The lists further
 * down hold just the names of entries, in the order of the rows, and `headingOf` finds the heading
 * of such a group from the same names. Because of `satisfies`, the object keeps its exact keys, so
 * `TaskField` accepts only existing names and a misspelt one fails to compile.
 */
import { formatDateTime, formatDuration, getDisplayMachineLabel } from '@/core'
import { processText, type InfoRow } from '@/kit'
import { t, type TextKey } from '@/texts'
import { recheckText, stateLabel, stopText, stopTone, type MaintenanceTask } from '../model'

const time = (value: string | null | undefined) => formatDateTime(value, 'yyyy-MM-dd HH:mm:ss')

/** All details of a task, each with its label. Pages choose which of them they show, and in what order. */
export const taskFields = {
  factory: task => ({ label: t('repair_module.workshop'), value: task.factoryName }),
  machine: task => ({ label: t('task_module.machineNoLabel'), value: getDisplayMachineLabel(task), main: true }),
  process: task => ({ label: t('fault_module.workProcedure'), value: processText(task.workProcedureName) }),
  description: task => ({ label: t('task_module.faultDescriptionLabel'), value: task.taskDesc, main: true, wide: true }),
  reporter: task => ({ label: t('task_module.reporterLabel'), value: task.createName }),
  reportTime: task => ({ label: t('task_module.reportTimeLabel'), value: time(task.reporterTime) }),
  stop: task => ({ label: t('task_module.faultTypeLabel'), value: stopText(task), tone: stopTone(task) }),
  // Only the text of the label is used here, so its tone is lost.
  state: task => ({ label: t('repair_module.repairStatus'), value: stateLabel('details', task).text }),
  faultFiles: task => ({ label: t('task_module.faultMediaLabel'), files: task.faultFiles }),
  faultDuration: task => ({ label: t('task_module.faultDurationLabel'), value: formatDuration(task.faultDuration) }),

  // Shown only if the log names a worker. A missing log and an empty name both hide the row.
  returnedBy: task => ({
    label: t('task_module.cancelPersonLabel'),
    value: task.cancelLog?.createName,
    show: !!task.cancelLog?.createName,
  }),
  // Depends on the worker's name, not on the time itself, so that this row and `returnedBy` appear
  // and vanish together. A time without a name stays hidden.
  returnTime: task => ({
    label: t('task_module.cancelTimeLabel'),
    value: time(task.cancelLog?.operationTime),
    show: !!task.cancelLog?.createName,
  }),

  mechanicGrabTime: task => ({ label: t('task_module.mechanicGrabTimeLabel'), value: time(task.mechanicGrabTime) }),
  mechanicCompleteTime: task => ({ label: t('task_module.mechanicCompleteTimeLabel'), value: time(task.mechanicCompleteTime) }),
  mechanicDuration: task => ({ label: t('task_module.mechanicDurationLabel'), value: formatDuration(task.mechanicDuration) }),
  /** The mechanic. The label says "repaired by" once the work is finished, before that "grabbed by". */
  mechanic: task => ({
    label: t(task.mechanicCompleteTime ? 'task_module.mechanicPersonLabel' : 'repair_module.grabPerson'),
    value: task.mechanicName,
  }),
  mechanicRecord: task => ({ label: t('task_module.mechanicRecordLabel2'), value: task.mechanicRecord, wide: true }),
  mechanicFiles: task => ({ label: t('task_module.mechanicMediaLabel'), files: task.mechanicFiles }),

  recheckTime: task => ({ label: t('repair_module.recheckTime'), value: time(task.recheckTime) }),
  rechecker: task => ({ label: t('repair_module.recheckPerson'), value: task.recheckName }),
  recheck: task => ({ label: t('repair_module.recheckStatus'), value: recheckText(task) }),

  electricCallTime: task => ({ label: t('task_module.transferElectricTimeLabel'), value: time(task.transferElectricTime) }),
  electricGrabTime: task => ({ label: t('task_module.electricGrabTimeLabel'), value: time(task.electricGrabTime) }),
  electrician: task => ({ label: t('task_module.electricGrabPersonLabel'), value: task.electricName }),
  electricCompleteTime: task => ({ label: t('task_module.electricCompleteTimeLabel'), value: time(task.electricCompleteTime) }),
  electricDuration: task => ({ label: t('task_module.electricDurationLabel'), value: formatDuration(task.electricDuration) }),
  electricRecord: task => ({ label: t('task_module.electricRecordLabel'), value: task.electricRecord, wide: true }),
  electricFiles: task => ({ label: t('task_module.electricMediaLabel'), files: task.electricFiles }),
} satisfies Record<string, (task: MaintenanceTask) => InfoRow>

/**
 * Follows the keys of `taskFields`: a new entry there can be used in groups at once, and renaming
 * one makes the compiler point to the lists that still use the old name.
 */
export type TaskField = keyof typeof taskFields
/** Groups of details. A detail that only one page shows is given as an `InfoRow`. */
export type TaskGroups = readonly (readonly (TaskField | InfoRow)[])[]

/**
 * The last two rows hide themselves through `show` for a task that nobody has given back, so the
 * list needs no variant for that case.
 */
export const faultFields: TaskField[] = ['description', 'reporter', 'reportTime', 'stop', 'faultFiles', 'returnedBy', 'returnTime']
export const mechanicWorkFields: TaskField[] = ['mechanicCompleteTime', 'mechanicDuration', 'mechanic', 'mechanicRecord', 'mechanicFiles']
/**
 * Built from `mechanicWorkFields`, so a field added there appears here too, after the grab time.
 */
export const mechanicFields: TaskField[] = ['mechanicGrabTime', ...mechanicWorkFields]
export const recheckFields: TaskField[] = ['recheckTime', 'rechecker', 'recheck']
export const electricFields: TaskField[] = [
  'electricCallTime', 'electricGrabTime', 'electrician', 'electricCompleteTime', 'electricDuration', 'electricRecord', 'electricFiles',
]

/** The headings of groups of details. A group gets the heading of its first field that is listed here. */
const headings: Partial<Record<TaskField, TextKey>> = {
  reporter: 'homeRepair',
  mechanic: 'task_module.repairPart',
  recheckTime: 'task_module.recheckPart',
  rechecker: 'task_module.recheckPart',
  recheck: 'task_module.recheckPart',
  electrician: 'task_module.electricPart',
}
/**
 * The order within a group matters: in `mechanicFields` the first three names have no heading, so
 * `mechanic` decides and gives 'task_module.repairPart'. An `InfoRow` never gives a heading, and a
 * group without a listed field, such as `['faultDuration']`, returns undefined.
 */
export const headingOf = (group: TaskGroups[number]) =>
  group.map(field => (typeof field === 'string' ? headings[field] : undefined)).find(heading => heading)

/**
 * Leaves out `factory` and `state`, so a page that shows these has to name them itself.
 */
export const everything: TaskGroups = [
  ['machine', 'process', ...faultFields],
  mechanicFields,
  recheckFields,
  electricFields,
  ['faultDuration'],
]
