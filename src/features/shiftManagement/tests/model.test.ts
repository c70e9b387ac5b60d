/*
 * Checks the rules of the model without a page or a back end: what each leader is offered, how
 * replies become people and machines, and which rows an allocation sends. Most cases about
 * machines build raw rows, read them with `readAllocationRow` and `toMachines`, and compare what
 * `allocationRows` or `tellStaffing` makes of them. Cases that depend on the present moment fake
 * the date and restore it at their end. Times are texts without a zone and are meant in the mills'
 * time.
 */
import { describe, expect, it, vi } from 'vitest'
import type { RoleCode, SessionInfo } from '@/core'
import {
  allocationRows, isWhole, readAllocationRow, tellStaffing, tellUnposted, toMachines, withShare, type Staffing,
} from '../model/allocation'
import { isShiftOf, timesOf } from '../model/days'
import { isOfMode, maintenance, production, type Side } from '../model/leaders'
import { toStaff } from '../model/people'
import { machinesOf as countMachines } from '../model/replacements'
import { hasLeft, stateOfShift, withShiftTimes } from '../model/times'

const named = (...labels: string[]) => labels.map(label => ({ value: label, label }))
const processes = named('细纱工序', '络筒工序', '打包工序', '粗纱工序', '精梳工序', '条并卷工序', '预并工序', '末并工序', '梳棉工序', '清花工序', '抓棉工序')
const jobs = named('挡车工', '责任机修', '电气维修工', '揩车', '揩车工', '保全', '换段工', '推纱工', '清洁工')
/**
 * The cast hides that only the roles are filled in, so the functions under test must get by with
 * `roleList`.
 */
const leader = (roleCode: RoleCode, roleName: string) => ({ roleList: [{ roleCode, roleName, systemId: 1 }] }) as SessionInfo
const labels = (items: readonly { label: string }[]) => items.map(({ label }) => label).join(' ')

// The columns after the name are the mode, the process chosen first, and the processes and jobs on
// offer. Expected lists keep the order of `processes` and `jobs`, since both sides are compared as
// joined texts.
it.each<[Side, RoleCode, ...string[]]>([
  [production, 'ZLZZ_USER', '自络组长', '', '络筒工序', '络筒工序 打包工序', '挡车工 推纱工'],
  [production, 'QSLZZ_USER', '清梳联 组长', '', '清花工序', '预并工序 梳棉工序 清花工序 抓棉工序', '挡车工'],
  [production, 'XSCOACH_USER', '细纱教练', '', '细纱工序', '细纱工序', '清洁工'],
  [production, 'YYCZ_USER', '运营厂长', '', '细纱工序', labels(processes), labels(jobs)],
  [maintenance, 'BCGDZ_USER', '工段长', 'yz', '粗纱工序', '粗纱工序 精梳工序 条并卷工序 预并工序 末并工序', '保全'],
  [maintenance, 'ELEFOREMAN_USER', '电气工段长', 'yz', '细纱工序', '细纱工序', '电气维修工'],
  [maintenance, 'XSGDZ_USER', '细纱工段长', 'kc', '细纱工序', '细纱工序', '揩车'],
  [maintenance, 'KTGDZ_USER', '空调工段长', 'cb', '细纱工序', '细纱工序', labels(jobs)],
])('%#: %s offers %s the machines and jobs of the leader\'s own people', (side, code, name, mode, first, ownProcesses, ownJobs) => {
  const user = leader(code, name)
  expect(side.firstProcess(user)).toBe(first)
  expect(labels(side.processesOf(user, processes))).toBe(ownProcesses)
  // The jobs are asked for with the first process, as they can depend on the chosen process as
  // well as on the role.
  expect(labels(side.jobsOf(user, jobs, first, mode))).toBe(ownJobs)
})

it('the offered shifts are those of day workers or of the groups, as the mode says', () => {
  const shifts = ['早班', '晚班', '白班', '甲', '常白']
  // An empty mode filters nothing, so it returns all five names.
  expect(['cb', 'yz', ''].map(mode => shifts.filter(name => isOfMode(mode, name)))).toEqual([['白班', '常白'], ['早班', '晚班', '甲'], shifts])
})

it('each person is listed once, by the first name that isn\'t empty', () => {
  // Number 7 comes twice: the later record wins but keeps the first place. The number 86 becomes a
  // text, and a record without any number is dropped. In the last record `0` and `false` count as
  // empty, so the code comes from `jobNumber`, the group from `groupName`, and the job stays an
  // empty text.
  expect(toStaff([
    { workCode: '7', name: 'old', shiftGroupsName: '', shiftGroupName: '乙' },
    { jobNumber: 86, username: '艾力', roleCnName: '挡车工' },
    { name: 'nobody' },
    { workCode: '7', name: 'new', groupName: '丙' },
    { workCode: 0, jobNumber: '94', name: '王强', shiftGroupsName: false, groupName: '甲', jobTypeName: 0 },
  ])).toMatchObject([{ workCode: '7', name: 'new', groupName: '丙' }, { workCode: '86', name: '艾力', jobTypeName: '挡车工' }, { workCode: '94', groupName: '甲', jobTypeName: '' }])
})

describe('the people at a machine', () => {
  // Machine a has one person with a binding (`itemId`), while machine b has only the name of its
  // shift. The cases below rely on this difference.
  const rows = [
    { machineId: 'a', machineNo: '1', jobNumber: '7', userName: '七', itemId: 'a7', mainId: 'm7', machineProportion: 1, dataType: 0 },
    { machineId: 'b', machineNo: '2', shiftCodeName: '早班' },
  ]
  const machinesOf = (...rows: object[]) => toMachines(rows.map(row => readAllocationRow(row)!))
  const machines = machinesOf(...rows)
  const [seven, eight] = toStaff([{ workCode: '7', name: '七' }, { workCode: '8', name: '八' }])

  it('begin when they arrive, not with the people who were there before', () => {
    // Only `Date` is replaced, so real timers go on working.
    vi.useFakeTimers({ now: new Date('2025-06-18T12:00:00Z'), toFake: ['Date'] }) // 20:00 in the mills' time zone.
    const times = { shiftStartTime: '2025-06-18 10:00:00', shiftEndTime: '2025-06-18 22:00:00' }
    const before = {
      ...rows[0]!, ...times, actualStartTime: '2025-06-18 16:00:00', actualEndTime: '2025-06-18 22:00:00', timeSpan: '6', timeProportion: '0.5',
    }
    const all = machinesOf(before)
    const sent = allocationRows({ machines: all, all, chosen: [eight!], staff: [eight!], shift: {}, jobCatelog: 'Operate' })
    // The row that removes person 7 keeps its own times. Person 8 works from 20:00 to 22:00, which
    // is 2 of the shift's 12 hours: 2 / 12 gives 0.17.
    expect(sent.map(row => [row.jobNumber, row.actualStartTime, row.actualEndTime, row.timeSpan, row.timeProportion])).toEqual([
      ['7', '2025-06-18 16:00:00', '2025-06-18 22:00:00', '6', '0.5'],
      ['8', '2025-06-18 20:00:00', '2025-06-18 22:00:00', '2', '0.17'],
    ])
    // The span of the new person is written in the form of the old one: hours as a number, or as a
    // clock text here.
    const clock = machinesOf({ ...before, timeSpan: '06:00:00' })
    expect(allocationRows({ machines: clock, all: clock, chosen: [eight!], staff: [eight!], shift: {}, jobCatelog: 'Operate' }).at(-1)!.timeSpan)
      .toBe('02:00:00')
    // At 20:00, somebody whose time ends at 21:00 is still there, and somebody whose time ended at
    // 19:00 has left.
    const ends = ['2025-06-18 21:00:00', '2025-06-18 19:00:00']
    expect(ends.map(actualEndTime => hasLeft(readAllocationRow({ ...before, actualEndTime })!))).toEqual([false, true])
    vi.useRealTimers()
  })

  // The zero values still show which form the back end uses, so the new span becomes "02:00:00" or
  // "2". Where the old texts are empty, the new ones stay empty too.
  it.each([
    ['00:00:00', '0', '02:00:00', '0.17'],
    ['0', '0', '2', '0.17'],
    ['', '', '', ''],
  ])('take over the machine of a colleague who never came, whose time is "%s"', (timeSpan, timeProportion, ownSpan, ownProportion) => {
    vi.useFakeTimers({ now: new Date('2025-06-18T12:00:00Z'), toFake: ['Date'] })
    // An actual time that starts and ends with the beginning of the shift means that nobody came.
    // Its end of 10:00 must not be passed on: the new person works until 22:00.
    const never = '2025-06-18 10:00:00'
    const times = { shiftStartTime: never, shiftEndTime: '2025-06-18 22:00:00', actualStartTime: never, actualEndTime: never }
    const all = machinesOf({ ...rows[0]!, ...times, timeSpan, timeProportion })
    const sent = allocationRows({ machines: all, all, chosen: [eight!], staff: [eight!], shift: {}, jobCatelog: 'Operate' })
    expect(sent.at(-1)).toMatchObject({ timeSpan: ownSpan, timeProportion: ownProportion })
    vi.useRealTimers()
  })

  // After the shift the present moment is of no use, so the new person gets the span from the
  // earliest start to the latest end of those who leave: 12:00–16:00 and 15:00–21:00 give
  // 12:00–21:00. Those who stay count only if nobody leaves, and an empty span falls back to the
  // whole shift.
  it.each<[name: string, there: [jobNumber: string, start: string, end: string][], chosen: string[], times: string]>([
    ['of the colleague who came at 14:10', [['7', '14:10', '22:00']], ['8'], '14:10–22:00'],
    ['of everybody who loses the machine', [['6', '12:00', '16:00'], ['7', '15:00', '21:00']], ['8'], '12:00–21:00'],
    ['of those who don\'t stay', [['6', '10:00', '22:00'], ['7', '15:00', '21:00']], ['6', '8'], '15:00–21:00'],
    ['of those who share the machine if nobody loses it', [['7', '14:10', '22:00']], ['7', '8'], '14:10–22:00'],
    ['of the whole shift if nobody has worked', [['7', '10:00', '10:00']], ['8'], '10:00–22:00'],
  ])('get after the shift the time %s, so that no hour is paid twice', (_, there, chosen, times) => {
    // The long fraction must come back unchanged, since the expected times are built with the same
    // function.
    const timeAt = (clock: string) => `2025-06-18 ${clock}:00.0000000`
    const all = machinesOf(...there.map(([jobNumber, start, end]) => ({
      ...rows[0]!, jobNumber, shiftStartTime: timeAt('10:00'), shiftEndTime: timeAt('22:00'), actualStartTime: timeAt(start), actualEndTime: timeAt(end),
    })))
    const staff = toStaff(chosen.map(workCode => ({ workCode })))
    // The added rows follow the removed ones, and person 8 is the last one chosen in each case, so
    // the last row is theirs.
    const added = allocationRows({ machines: all, all, chosen: staff, staff, shift: {}, jobCatelog: 'Operate' }).at(-1)!
    const [start, end] = times.split('–').map(clock => timeAt(clock))
    expect(added).toMatchObject({ jobNumber: '8', shiftStartTime: timeAt('10:00'), actualStartTime: start, actualEndTime: end })
  })

  it('have the same times in a request as in the reply, for back ends that compare texts', () => {
    vi.useFakeTimers({ now: new Date('2025-06-18T12:00:00Z'), toFake: ['Date'] })
    const all = machinesOf({
      ...rows[0]!, shiftStartTime: '2025-06-18 10:00:00.000', shiftEndTime: '2025-06-18T22:00:00', actualStartTime: '2025-06-18 10:00',
    })
    const [removed, added] = allocationRows({ machines: all, all, chosen: [eight!], staff: [eight!], shift: {}, jobCatelog: 'Operate' })
    // Only the `T` turns into a space. Milliseconds stay, and missing seconds aren't filled in.
    const shift = { shiftStartTime: '2025-06-18 10:00:00.000', shiftEndTime: '2025-06-18 22:00:00' }
    expect(removed).toMatchObject({ ...shift, actualStartTime: '2025-06-18 10:00', actualEndTime: '' })
    // The new start is computed, yet it carries milliseconds as `shiftStartTime` does.
    expect(added).toMatchObject({ ...shift, actualStartTime: '2025-06-18 20:00:00.000' })
    vi.useRealTimers()
  })

  it('keep the time and the share that the back end has worked out for them, as it writes them', () => {
    const worked = { timeSpan: 5.0166, timeProportion: 0.41666, machineProportion: '0.70' }
    const all = machinesOf({ ...rows[0]!, ...worked })
    // With nobody chosen, only the removal is sent. The numbers must not be rounded or turned into
    // texts, and "0.70" keeps its zero.
    expect(allocationRows({ machines: all, all, chosen: [], staff: [], shift: {}, jobCatelog: 'Operate' })).toMatchObject([worked])
  })

  it('are all removed before the new ones are added, even those who stay', () => {
    // The rows carry no times of their own here, so `withShiftTimes` adds the start of the shift
    // before they are grouped by machine.
    const all = toMachines(withShiftTimes(rows.map(row => readAllocationRow(row)!), { shiftStartTime: '2025-06-18 10:00:00' }))
    const sent = allocationRows({
      machines: all, all, chosen: [seven!, eight!], staff: [], shares: { 7: '0.7', 8: '0.3' },
      shift: { shiftGroupsName: '甲' }, jobCatelog: 'Operate',
    })
    // Person 7 stays at machine a, but is removed with the old share and added with the new one.
    // Added rows have no `itemId`, as their binding doesn't exist yet. The `mainId` of person 7 is
    // reused even at machine b, while person 8 has none. Machine b had nobody, so nothing is
    // removed there.
    expect(sent.map(row => [row.machineId, row.jobNumber, row.isDelete, row.itemId, row.mainId, row.machineProportion])).toEqual([
      ['a', '7', '1', 'a7', 'm7', 1],
      ['a', '7', '0', '', 'm7', '0.7'], ['a', '8', '0', '', '', '0.3'],
      ['b', '7', '0', '', 'm7', '0.7'], ['b', '8', '0', '', '', '0.3'],
    ])
    expect(sent.at(-1)).toMatchObject({ userName: '八', shiftStartTime: '2025-06-18 10:00:00', shiftCodeName: '早班', shiftGroupsName: '甲' })
  })

  it('are told if a colleague has changed them or their shares, has planned a replacement, or has taken somebody away from all machines', () => {
    const staffing = (...people: [string, number][]): Staffing => {
      // Without people there is still one row for the machine, which gives a machine with an empty
      // staff.
      const all = machinesOf(...people.length ? people.map(([userName, machineProportion]) =>
        ({ ...rows[0]!, jobNumber: userName, userName, machineProportion })) : [{ machineId: 'a', machineNo: '1' }])
      return { machines: all, all }
    }
    const before = staffing(['七', 0.5], ['八', 0.5])
    // The order of the people is no change, so nothing is told.
    expect(tellStaffing(before, staffing(['八', 0.5], ['七', 0.5]))).toBe('')
    expect(tellStaffing(before, staffing(['七', 0.9], ['八', 0.1]))).toBe('1：七 0.9、八 0.1')
    expect(tellStaffing(before, staffing())).toBe('1：暂无负责人')
    // An end at 18:00, before the shift ends at 22:00, shows that this person is to leave early.
    const all = machinesOf({ ...rows[0]!, shiftEndTime: '2025-06-18 22:00:00', actualEndTime: '2025-06-18 18:00:00' })
    expect(tellStaffing({ machines, all: machines }, { machines: all, all })).toBe('1：七 (下班时间：18:00)')
    // Person 七 is still at a machine, so only 八 is named, who is missing from `all`.
    expect(tellUnposted(before, staffing(['七', 1]), toStaff([{ workCode: '七', name: '七' }, { workCode: '八', name: '八' }])))
      .toBe('八：已不在机台上')
  })

  // Everybody keeps at least 0.1, so asking for 1 gives 0.9 and asking for 0 gives 0.1. The others
  // divide the rest: 0.8 leaves 0.1 for each of two.
  it.each([
    [[0.5, 0.5], 0.7, [0.7, 0.3]], [[0.5, 0.5], 1, [0.9, 0.1]], [[0.9, 0.1], 0, [0.1, 0.9]], [[0.1, 0.1, 0.1], 0.8, [0.8, 0.1, 0.1]],
  ])('with the shares %j are adjusted when one gets %d', (before, share, after) => {
    // `toEqual` compares numbers exactly, so `withShare` has to round: 1 - 0.7 alone would give
    // 0.30000000000000004.
    expect(withShare(before, 0, share)).toEqual(after)
    expect(isWhole(after)).toBe(true)
  })
})

// Without an end the shift is still taken to finish, somewhere between 21:00 and 23:00, rather
// than to run on forever.
it.each([
  ['2025-06-18 09:00:00', 'ahead'],
  ['2025-06-18 21:00:00', 'running'],
  ['2025-06-18 23:00:00', 'over'],
])('at %s, a shift that began at 10:00 and has no end is %s', (time, state) =>
  expect(stateOfShift({ shiftStartTime: '2025-06-18 10:00:00' }, new Date(time))).toBe(state))

// A saved start decides before the name: 22:00 isn't the early shift even if it is called 早班. The
// name counts only when there is no start.
it.each([
  [{ planStartTimeX: '2025-06-18 10:00:00', shiftCodeName: '早班' }, true],
  [{ planStartTimeX: '2025-06-18 22:00:00', shiftCodeName: '早班' }, false],
  [{ shiftCodeName: '早班' }, true],
  [{ shiftCodeName: '晚班' }, false],
  [undefined, false],
])('a day saved as %j has the early shift: %s', (day, hasIt) => {
  const early = { planStartTimeX: '2025-06-18 10:00:00', shiftCodeName: '早班', received: {} }
  // `day &&` passes a missing day on as undefined instead of turning it into an empty record.
  expect(isShiftOf(day && { ...day, received: {} }, early)).toBe(hasIt)
})

it('a shift without times begins as its name tells', () =>
  expect(timesOf('2025-06-18', { shiftCodeName: '晚班', received: {} }).shiftStartTime).toBe('2025-06-18 22:00'))

// A count of 0 is treated as unknown, like a missing one. The list is split at semicolons and
// commas, and its empty parts don't count, so "3; 5,,7" gives 3.
it.each([
  [{ machineCount: 0 }, undefined],
  [{ machineCount: 2 }, 2],
  [{ machineNumberList: '3; 5,,7' }, 3],
  [{}, undefined],
])('the number of machines in %j is %s', (record, count) => {
  expect(countMachines(record)).toBe(count)
})
