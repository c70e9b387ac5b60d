import { changeFields, changeRecords, replyChanges, type ReplyChange } from './changes'
import { allProcesses } from './world/machines/processes'
import { addBlanks, addOtherFields, reshape, retype, writeTersely } from './generalForms'

type Fields = Readonly<Record<string, unknown>>

type Write = (value: unknown, record: Fields) => unknown

/**
 * How a field differs in another form of a reply: its other name, a function that writes its value in another way, or
 * both. Undefined means that the field is missing.
 */
type Difference = string | Write | readonly [name: string, write: Write] | undefined

/** The fields that differ, in all records of a reply, or a function that writes the whole reply in another way. */
type Form = Readonly<Record<string, Difference>> | ReplyChange

/** Forms with which the app sends something else, which the mill may refuse. */
const changingRequests = new Set<Form>()

/** Marks a form that only the pages are checked with, and not what they send. */
function forPages(form: Form) {
  changingRequests.add(form)
  return form
}

/** Writes one value as another one, the others as they are. */
const as = (own: unknown, other: unknown) => (value: unknown) => value === own ? other : value

const enclosedIn = (name: string) => (list: unknown) => ({ [name]: list })
const withTime = (day: unknown) => `${day as string} 00:00:00`
const withoutYear = (day: unknown) => String(day).slice(5)
const dayOfMonth = (day: unknown) => `${Number(String(day).slice(8, 10))}日`
const withSlashes = (day: unknown) => String(day).replace(/-0?/g, '/')
const asTrack = (track: unknown) => typeof track === 'number' ? `${track}号轨道` : track
const inWords = (amount: unknown) => typeof amount === 'number' ? amount.toLocaleString('en', { minimumFractionDigits: 2 }) : amount

/** Writes an amount in words, with a minus sign or without the one that it has. */
const asOpposite = (amount: unknown) => typeof amount === 'number' ? inWords(-amount) : amount

const inYuan = (amount: unknown) => typeof amount === 'number' ? `${amount}元` : amount

/** Writes the keys of a map in another way. */
const withKeys = (write: (key: string) => string) => (map: unknown) =>
  Object.fromEntries(Object.entries(map as Fields).map(([key, value]) => [write(key), value]))

/** Writes the names of the fields of one record in another way, if they are days. */
const withDays = (write: (day: unknown) => string): ReplyChange => content => changeRecords(content, record =>
  Object.fromEntries(Object.entries(record).map(([name, value]) => [/^\d{4}-\d\d-\d\d$/.test(name) ? write(name) : name, value])))

/** Writes the record of an output error with the names that older requests have. */
const asOlderOutputError: ReplyChange = content => changeRecords(content, record => {
  const status = { 0: 'pending', 1: 'submit', 2: 'approved', 3: 'rejected' }[String(record.status)]
  if ('userCode' in record) return { ...record, status }
  if ('nodeRecordList' in record) return { ...record, nodeRecordList: undefined, processNodeRecordList: record.nodeRecordList }
  if (!('correctedOutput' in record)) return record
  const { machineCode: machineNum, errorTime: alarmTime, originalOutput: originOutput, correctedOutput: correctOutput, ...others } = record
  return { ...others, machineNum, alarmTime, originOutput, correctOutput }
})

/** Writes the applicant in a form without a list. */
const withFlatApplicant: ReplyChange = content => changeRecords(content, ({ root, ...form }) => {
  if (!Array.isArray(root)) return { ...form, root }
  const { realName: staffName, workCode: staffCode, jobTypeName: workType } = root[0] as Fields
  return { ...form, staffName, staffCode, workType }
})

const nameOfPart = (code: unknown) => ['fullDay', 'morningShift', 'afternoonShift'][Number(code)]

const attendanceStates = { 正常: 'normal', 迟到: 'late', 早退: 'early', 旷工: 'absent', 请假: 'leave', 未打卡: 'missing', 补卡: 'reissue' }

/** Writes the states of punches and days in English. The state in the roll call is always Chinese. */
const withStatesInEnglish: ReplyChange = content => changeRecords(content, record => changeFields(record, (value, name) =>
  name === 'kqStatus' ? value : attendanceStates[value as keyof typeof attendanceStates] ?? value))

/** Leaves out the hours of all areas but the first. */
const withTimesInFirst: ReplyChange = content => (content as { trendList: Fields[] }[]).map((area, place) =>
  place ? { ...area, trendList: area.trendList.map(({ brokenCount }) => ({ brokenCount })) } : area)

/** Forms of all replies. Those of a group change different values, so that a reply can have them at once. */
const generalGroups: readonly (readonly ReplyChange[])[] = [[writeTersely, retype], [addOtherFields, addBlanks, reshape]]

export const generalForms = generalGroups.flat()

/**
 * Forms of single replies. Each key is a pattern for the address with its query. A reply never has two forms of one
 * pattern at once, but it can have those of several patterns.
 */
const specialForms: Record<string, Form[]> = {
  // Repairs
  'mesMaintenanceTask/': [
    { completeTime: 'finishTime', reporterTime: 'reportTime' },
    { taskStatus: undefined, mechanicStatus: as(1, 3), electricStatus: as(1, 3) },
  ],
  'mesMaintenanceTask/(\\w+Rank(Num)?Detail|getMonthRecheck.*Task)': [
    { mechanicStatus: undefined, electricStatus: undefined, taskStatus: undefined },
  ],
  'getRepairStatDetail.*taskBusiType=2': [{ electricStatus: status => status === 2 ? 2 : undefined }],
  'get(Factory)?RepairStatDetail(?!.*taskBusiType=2)': [{ mechanicStatus: undefined, electricStatus: undefined }],
  'getRepairStatDetail.*queryType=3': ['records', 'list', 'data'].map(name => ({
    manualTaskList: enclosedIn(name), abnormalTaskList: enclosedIn(name), workProcedureList: enclosedIn(name),
  })),
  'getMonthRecheck(TaskList|FailTaskDetail)': [{ electricGrabTime: 'mechanicGrabTime', electricName: undefined }],
  getMonthRecheckTaskList: [content => (content as { taskList: unknown }).taskList],
  'getTaskAcceptTotalList|mesMaintenanceTask/\\d': [{ mechanicStatus: undefined }],
  getFalseCompletionList: [
    { taskStatus: () => 0, mechanicStatus: () => 0, electricStatus: undefined }, // A false repair may be open again.
    { mechanicStatus: undefined, electricStatus: undefined, taskStatus: undefined },
  ],
  getFalseCompletionNum: [{ falseCompletionNum: undefined, workProcedureId: 'id' }, { falseCompletionNum: () => 0 }],
  RepairFinishedCount: [{ finishedRate: rate => Number(rate) / 100, workProcedureId: 'id' }],
  getFactoryMonthTaskTrend: [
    { month: month => `2025-${String(month).padStart(2, '0')}` },
    { month: month => `${month as number}月` },
    { month: month => `2025-${String(month).padStart(2, '0')}-01` },
  ],
  'MachineAlarm/list|zelalarmdataCurrent/hisList': [
    { processName: name => allProcesses.find(process => process.name === name)?.code ?? name },
  ],
  'AppWorkProcedures/list': [{ remark: 'workProcedureName' }, enclosedIn('records')],
  'AppMachines/(getFactory|wProcedure)': [forPages({ machineId: undefined })],
  'error/report/page': [
    { id: undefined },
    { createBy: 'workCode', createTime: 'submitTime', proportion: 'applyProportion' },
  ],

  // Output, packing, energy and quality
  'output/YQZ/month/get': [{ details: withKeys(day => `${day}日`) }, { details: withKeys(day => day.padStart(2, '0')) }],
  'outPutDopttsList|production/listAnalysis': [{ workDate: withoutYear }, { workDate: dayOfMonth }, { workDate: withTime }],
  'efficiency/detailAnalysis': [withDays(withoutYear), withDays(withTime)],
  'output/month/get': [{ type: () => '1' }, { avgStationNum: undefined }],
  'output/[A-Z]+/month/list': [{ yearMonth: ['month', month => Number(String(month).slice(5))] }],
  monthFinprodIn: [{ nnum: 'nassistnum' }],
  monthPackingSummary: [enclosedIn('data'), { planStartTime: ['planStartTimeX', withTime] }],
  'power/.*analysis': [
    { dates: days => (days as string[]).map(withSlashes) },
    { dates: days => (days as string[]).map(day => day.replace(/-0/g, '-')) },
    { dates: days => (days as string[]).map(withoutYear) },
  ],
  QualityTrend: ['日', ' 00:00:00'].map(end => ({
    xaxisData: (days: unknown) => (days as string[]).map(day => end === '日' ? day.replace(/^.*月0?/, '') : `2025-${day.replace('月', '-').replace('日', end)}`),
  })),
  procedureQualityData: [{ machineName: undefined }, { machineNo: undefined }],

  // Pay, requests and approvals
  'income/(day/get|.*month/current)': [
    { lastActualIncomeMonth: month => `20250${month as number}` },
    { lastActualIncomeMonth: month => `2025-0${month as number}-01`, income: inWords, monthIncome: inWords, lastMonthActIncome: inWords, lastMonthIncome: inWords },
  ],
  'queryMineStart|process-instance/detail': [
    replyChanges.onlyInForm,
    { formData: form => JSON.stringify(form) },
  ],
  'queryMineStart|process-instance/detail|queryTask': [{ formData: 'paramMap' }],
  queryTask: [{ rootUserRealName: 'rootUserName', proportion: 'applyProportion' }],
  'queryMineStartWithLeave|process-instance/detail|queryTask': [{
    leaveStartDate: 'leaveStartTime', leaveEndDate: 'leaveEndTime', leaveStartDateType: nameOfPart, leaveEndDateType: nameOfPart,
    originData: form => typeof form === 'string' ? JSON.parse(form) as unknown : form,
  }],
  'task/queryTask\\?': [withFlatApplicant],
  'process-instance/detail': [asOlderOutputError],
  formatStartNodeShow: [{ id: undefined }],
  'income/(?!.*subordinate).*(current|get|reward)': [{ reward: inWords, punishment: asOpposite }],
  'income/.*reward': [enclosedIn('details')],
  'income/(month/list|.*year)': [{ attendStatus: codes => Array.isArray(codes) && codes.length === 1 ? codes[0] as unknown : codes }],

  // Care, inspections and wiping
  'machineInspection/': [
    { processName: undefined, process: (_, record) => record.processName },
    { processName: undefined, isException: as(true, 3) },
    { workProcedureId: undefined },
  ],
  'wipingTask(List|/.*list)': [{ status: undefined }],
  'wipingTask/.*list': [content => Array.isArray(content) ? { taskList: content } : content],
  shiftAverageWipeTime: [time => typeof time === 'string' ? time.replace(/^0|:\d\d$/g, '') : time],

  // Shifts and people
  'ZelShiftSchedule/': [{ shiftGroupCode: group => group && `${group as string}班` }],
  'hisToTodaylist|currentMonthPastList': [shifts => (shifts as unknown[]).toReversed()],
  'queryMachineAllocation|queryMyBoundMachine': [
    forPages({ shiftStartTime: undefined, shiftEndTime: undefined }),
    { actualStartTime: time => String(time).slice(0, 16), actualEndTime: time => String(time).slice(0, 16) },
    forPages({ appWorkProceduresRemark: name => String(name).replace('工序', ' 工序') }),
  ],
  queryAllocationPerson: [
    { workCode: 'jobNumber', name: 'employeeName', shiftGroupsName: 'groupName' },
    { jobTypeName: undefined, jobType: undefined },
    forPages({ roleCnName: undefined, roleEnName: undefined, name: 'userName' }),
  ],
  'worktable/[A-Z]+/detail': [{ runStatus: status => ['', 'OffLine', 'Alarm', 'Stop', 'Run'][Number(status)] }],
  ShiftSchedulingData: [
    forPages({ planEndTimeX: undefined }),
    forPages({ planStartTimeX: undefined }),
    { operationFlag: flag => flag || undefined },
  ],
  'ZelShiftSchedule/month/list': [{ shiftCodeName: name => name === '白班' ? name : undefined }],
  shiftgroupbyuserdateT8: [withStatesInEnglish],
  'subordinate/list': [enclosedIn('subordinateList')],
  queryShiftGroupsByPlanTime: [forPages({ shiftCodeName: () => '1' })],
  'shift/machines|getMachineListByUserFactoryAndPost': [
    { machineNo: undefined },
    { processName: 'workProcedureCode' },
  ],
  getMachineListByUserFactoryAndPost: [forPages({ machineNum: undefined, machineId: undefined }), enclosedIn('records')],

  // Breaks, roving changes, rollers and cotton
  'noil/break|day/break/stat|[A-Z]/break/detail': [enclosedIn('details')],
  'shift/machines.*factoryCode': [enclosedIn('machines')],
  '[A-Z]/backward/ding/rank': [content => (content as unknown[])[0]],
  'break/output': [{ brokenTime: time => `${time as string}:00` }],
  'mesChangeyarnTask/getList': [{ trackNo: asTrack }],
  'mesChangeyarnTask/rank/detail': [{ joinStartTime: undefined }, { startTime: undefined }],
  'break/stat': [{ trackNum: asTrack }],
  partitionTrend: [withTimesInFirst],
  'worktable/.*shiftScheduleList': [{ planStartTimeX: undefined, planEndTimeX: undefined }],
  'rollerRegrindLog/board': [
    { day: undefined },
    { day: (day, record) => 'dayStr' in record ? Number(`202506${String(day).padStart(2, '0')}`) : day },
    { day: (_, record) => Number(String(record.id).slice(-1)) },
  ],
  'plucker/tasks': [{ machineNumber: 'machineNo' }],

  // Rooms, canteens and films
  'hostelInspectPlan/': [
    {
      buildingLocationCode: 'buildingLocation', buildingName: 'buildingNoName', buildingId: 'buildingNo',
      planStartDate: 'planDate',
    },
    { parkId: undefined, totalCount: 'totalRooms', completedCount: 'checkedRooms' },
  ],
  'hostelInspectPlan/list': [enclosedIn('records'), list => ({ page: { records: list } })],
  'canteenMenu/details': [{ mealType: as('午餐', '中餐') }],
  restaurantConfig: [{ mealVariety: undefined }, { mealVarietyName: undefined }],
  'getParkList|getAllParkInfo': [{ buildingName: undefined }],
  'dict/type/hostel_inspect_plan_type': [types => [{ value: '', label: '' }, ...types as unknown[]]],
  'hostelInspectApp/details': [{ id: undefined }],
  'hostelCheck\\w+/history': [{ processInstanceId: undefined }],
  'getCheckInByWorkCodeAndType|meterLiveReading|MealConsumerRecordPage': [
    { meterBalance: inYuan, mealCardBalance: inYuan, balance: inYuan, money: inYuan },
  ],
  'hostelRepairInfoApp/.*Page': [{ reportTime: undefined }],
  emwdetails: [{ avatar: undefined, syncJobNumber: undefined }],
  'ChargeRecord|RechargeRecord': [{ rechargeTime: 'createTime', chargeTime: 'createTime', chargeAmount: 'amount', rechargeAmount: 'amount' }],
  'ZELVideo(File/page|Theme)': [
    { uploadTime: 'createTime', videoIntroduction: 'description', isLike: as(0, 2) },
    forPages({ id: undefined }),
  ],
  'hostelNotice/\\d': [{ isRead: undefined }],
}

interface NamedForm { name: string, form: Form }

const general = generalGroups.map(group => group.map((form): NamedForm => ({ name: `all requests: ${form.name}`, form })))

const special = Object.entries(specialForms).map(([place, forms]) => ({
  pattern: new RegExp(place),
  forms: forms.map((form): NamedForm => ({
    name: `${place}: ${typeof form === 'function' ? 'the whole reply' : Object.keys(form).join(', ')}`, form,
  })),
}))

/** Returns the special forms of the reply to a request, a list for each pattern. */
const specialOf = (request: string) => special.filter(({ pattern }) => pattern.test(request)).map(({ forms }) => forms)

/** Returns the other forms of the reply to a request in groups. A reply can have all forms of a group at once. */
export type GroupForms = (request: string) => readonly (readonly NamedForm[])[]

/** Puts each form into a group of its own. */
export const singly: GroupForms = request => [...general, ...specialOf(request)].flat().map(form => [form])

/** Like `singly`, without the forms with which the app sends something else. */
export const singlyForSending: GroupForms = request => singly(request).filter(([named]) => !changingRequests.has(named!.form))

/**
 * Makes as few groups as possible: the first one has the first form of each pattern and the first group of general forms,
 * and so on. General forms come last, since the others expect values as the mill writes them.
 */
export const together: GroupForms = request => {
  const lists: (NamedForm | NamedForm[])[][] = [...specialOf(request), general]
  const count = Math.max(...lists.map(({ length }) => length))
  return Array.from({ length: count }, (_, number) => lists.flatMap(list => list[number] ?? []))
}

/** The forms that have changed a reply. */
const effective = new Set<Form>()

/** Returns a change that writes each reply in one group of its other forms. Replies with fewer groups stay as they are. */
export const inForms = (groupForms: GroupForms, number: number): ReplyChange => (content, request) =>
  (groupForms(request)[number] ?? []).reduce((written, { form }) => {
    const changed = typeof form === 'function' ? form(written, request) : changeRecords(written, record => writeRecord(record, form))
    if (JSON.stringify(changed) !== JSON.stringify(written)) effective.add(form)
    return changed
  }, content)

function writeRecord(record: Fields, form: Exclude<Form, ReplyChange>) {
  const written: Record<string, unknown> = {}
  for (const [name, value] of Object.entries(record)) {
    const difference = name in form ? form[name] : name
    const [otherName, write] = typeof difference === 'function' ? [name, difference] : [difference].flat() as [string?, Write?]
    const other = write ? write(value, record) : value
    if (otherName && other !== undefined) written[otherName] ??= other
  }
  return written
}

/** Returns the names of the forms that have changed no reply, for example since their address is misspelt. */
export const findIneffectiveForms = () =>
  [...general, ...special.map(({ forms }) => forms)].flat().filter(({ form }) => !effective.has(form)).map(({ name }) => name)
