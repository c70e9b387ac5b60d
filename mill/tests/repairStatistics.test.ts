/*
 * Cross-checks the repair statistics that leaders and park managers read: a count must equal the
 * length of its detail list, the sum over its processes or the sum over its ranking. Most cases
 * only read one shared world through the phones of a mill leader and a park manager, so their
 * order doesn't matter. The late repair changes tasks and therefore gets a world of its own. The
 * last table covers queries that must be refused, with the reason for each.
 */
import { describe, expect, it } from 'vitest'
import { phoneOf } from '../phone'
import { createWorld } from '../world'
import './stillClock'

interface Counted {
  taskCount: number
  workProcedureId: string
}
interface Lists {
  totalNum: number
  manualNum: number
  abnormalNum: number
  workProcedureList: Counted[]
  manualTaskList: unknown[]
  abnormalTaskList: unknown[]
}
interface Ranked {
  rankNo: number
  jobNumber: string
  userName: string
  total: number
}

const at = (name: string) => `admin/mesMaintenanceTask/${name}`
const shift = { planStartTime: '2025-06-18', planStartTimeX: '2025-06-18 10:00:00', planEndTimeX: '2025-06-18 22:00:00' }
const month = { yearMonth: '2025-06' }
const factoryCode = '10020102'
const sum = <T>(rows: T[], of: (row: T) => number) => rows.reduce((total, row) => total + of(row), 0)

const world = createWorld({ start: '2025-06-18 17:10:00' })
const { get: leader } = phoneOf(world, 'yzbz')
const { get: park } = phoneOf(world, 'yqz')
/**
 * The processes that a filter may name: those the endpoint lists, plus three ids added by hand.
 * The detail test asks for each of them in turn.
 */
const offered = [
  ...(await leader<{ id: string }[]>('mesmultidata/AppWorkProcedures/list')).map(({ id }) => id),
  'A98A4838-B09E-4428-B41A-6E385160708E',
  'air_compressor',
  'other',
]

describe.each(['totalNum', 'manualNum', 'abnormalNum', 'pendingGrabNum', 'repairingNum', 'completedNum'])('the tasks behind %s', figure => {
  // The query type is the position in this list plus one, so totalNum is 1 and completedNum is 6.
  // Reordering the names would compare a figure with the tasks of another state.
  const queryType = ['totalNum', 'manualNum', 'abnormalNum', 'pendingGrabNum', 'repairingNum', 'completedNum'].indexOf(figure) + 1

  it('match its count, and each belongs to an offered process', async () => {
    const figures = await leader(at('getRepairStat'), shift)
    const all = await leader<Lists>(at('getRepairStatDetail'), { ...shift, queryType })
    // Two independent ways to the same figure: the counts per process added up, and the rows of
    // both lists.
    expect([sum(all.workProcedureList, one => one.taskCount), all.manualTaskList.length + all.abnormalTaskList.length]).toEqual([
      figures[figure],
      figures[figure],
    ])

    for (const workProcedureId of offered) {
      const of = await leader<Lists>(at('getRepairStatDetail'), { ...shift, queryType, workProcedureId })
      // A process without tasks may have no row in the unfiltered answer, which then counts as 0.
      const counted = all.workProcedureList.find(one => one.workProcedureId === workProcedureId)?.taskCount ?? 0
      // The process filter narrows the totals but must leave workProcedureList whole, so the
      // counts of the other processes stay readable while one is selected.
      expect([of.totalNum, of.manualNum + of.abnormalNum, of.workProcedureList]).toEqual([counted, counted, all.workProcedureList])
    }
  })

  it('match in each mill of a park', async () => {
    const figures = await park<Record<string, unknown>[]>(at('getFactoryRepairStat'), shift)
    const mills = await park<(Lists & { factoryCode: string })[]>(at('getFactoryRepairStatDetail'), {
      ...shift,
      queryType,
      workProcedureId: 'other',
    })
    // Although the query asks for 'other', the sum over the process list must still give the
    // mill's whole figure. The mills must also come in the same order in both answers.
    expect(mills.map(mill => [mill.factoryCode, sum(mill.workProcedureList, one => one.taskCount)])).toEqual(
      figures.map(mill => [mill.factoryCode, mill[figure]]),
    )
  })
})

it('a search in the lists of a state counts its results', async () => {
  const search = { ...shift, queryType: 1, keyword: '张力' }
  const { workProcedureList, manualTaskList, abnormalTaskList } = await leader<Lists>(at('getRepairStatDetail'), search)
  const found = [...manualTaskList, ...abnormalTaskList] as { taskDesc: string }[]
  // Without this, the next check would pass on an empty result.
  expect(found.length).toBeGreaterThan(0)
  expect(found.filter(({ taskDesc }) => !taskDesc.includes('张力'))).toEqual([])
  expect(sum(workProcedureList, one => one.taskCount)).toBe(found.length)
})

it.each(['zlgdz', 'yzbz'])('the fault counts of a process match the lists of %s', async username => {
  const { get } = phoneOf(world, username)
  for (const workProcedureId of offered) {
    const { manualNum, abnormalNum } = await get<Lists>(at('getRepairStatDetail'), { ...shift, queryType: 1, workProcedureId })
    // Promise.all keeps the order of the names, so reports come first and alarms second, as in the
    // expected pair.
    const counted = await Promise.all(['getRepairTaskStat', 'getAlarmTaskStat'].map(async name =>
      sum(await get<{ count: number }[]>(at(name), { ...shift, workProcedureId, groupType: 0 }), row => row.count)))
    expect(counted).toEqual([manualNum, abnormalNum])
  }
})

it('the foreman of the electricians reads the tasks that electricians were called to', async () => {
  const { get } = phoneOf(world, 'eleforeman')
  const { totalNum } = await get<Lists>(at('getRepairStatDetail'), { ...shift, queryType: 1, taskBusiType: 2 })
  // With taskBusiType 2 the shared statistics must narrow to as many tasks as the foreman's own
  // list holds.
  expect(totalNum).toBe((await get(at('getTaskAcceptList'), shift)).taskList.length)
})

describe.each([
  ['a shift', '', leader, shift],
  ['a month', 'Month', leader, month],
  ['a shift of another mill', 'Factory', park, { ...shift, factoryCode }],
  ['a month of another mill', 'MonthFactory', park, { ...month, factoryCode }],
] as const)('the rankings of %s', (_, scope, get, period) => {
  // Scope and kind are spliced into the endpoint name: 'Month' and 'Grab' give
  // getMonthRepairStatGrabRank.
  const rank = async (kind: string) => {
    // The empty kind ranks people by the reports they made, so it takes the posts of both lists;
    // the other two kinds use the second list alone.
    const posts = [...(kind ? [] : await get<string[]>('admin/post/dataList')), ...(await get<string[]>('admin/post/dataPostList'))]
    return Promise.all(
      posts.map(async postName => ({
        postName,
        people: await get<Ranked[]>(at(`get${scope}RepairStat${kind}Rank`), { ...period, postName }),
      })),
    )
  }

  it.each(['', 'Grab', 'Complete'])('count the tasks behind each person for the kind "%s", and equal counts share a rank', async kind => {
    for (const { postName, people } of await rank(kind)) {
      // Just the first two people of a post have their details opened; the rest are checked for
      // order and rank.
      for (const { jobNumber, total } of people.slice(0, 2))
        expect(await get(at(`get${scope}RepairStat${kind}RankDetail`), { ...period, postName, jobNumber })).toHaveLength(total)
      // Because slice drops the first person, index place in the full list is the person directly
      // ahead of next.
      people.slice(1).forEach((next, place) => {
        const { rankNo, total } = people[place]!
        // Ranks are dense: totals of 5, 5 and 3 ranked from 1 get 1, 1 and 2, not 1, 1 and 3.
        expect([total >= next.total, next.rankNo]).toEqual([true, total === next.total ? rankNo : rankNo + 1])
      })
    }
  })

  it('hold every report once, whoever made it', async () => {
    const { manualNum } = await get(at('getRepairStat'), period)
    // A report counted under two posts, or under none, would break this sum.
    expect(sum(await rank(''), ({ people }) => sum(people, one => one.total))).toBe(manualNum)
  })
})

it.each([
  ['xswxg', '细纱维修工'],
  ['dqwxg', '电气维修工'],
  ['zlgdz', '自络维修工'],
])('%s has the same rank in the statistics as on the worker\'s own pages', async (username, postName) => {
  const { get, person } = phoneOf(world, username)
  for (const [kind, list] of [['Grab', 'getIsGrabList'], ['Complete', 'getIsGrabCompleFinishedRank']] as const) {
    const own: { userName: string, grabTotal: number }[] = (await get(at(list), shift)).taskGrabUserRankVoList
    const people = await get<Ranked[]>(at(`getRepairStat${kind}Rank`), { ...shift, postName })
    // Order counts in this comparison, so equal lists also put each worker in the same place.
    expect(people.map(one => [one.userName, one.total])).toEqual(own.map(one => [one.userName, one.grabTotal]))
    // Two empty lists would be equal too; the worker's own name proves that there is something to
    // compare.
    expect(people.map(one => one.userName)).toContain(person.name)
  }
})

describe.each([
  ['the leader\'s own mill', leader, {}],
  ['another mill of the park', park, { factoryCode }],
] as const)('the finished repairs of %s', (_, get, mill) => {
  it.each([[{}], [{ workProcedureId: offered[0]! }], [{ workProcedureId: 'other' }]])(
    'are the same by month and by day, for %j',
    async process => {
      const ofMonth = await get(at('getMonthRepairFinishedCount'), { ...month, ...mill, ...process })
      const days: { day: string, totalNum: number, finishedTotal: number, finishedRate: number }[] = [
        ...ofMonth.manualTaskList,
        ...ofMonth.abnormalTaskList,
      ]
      // The rate is a percentage with one decimal: 2 of 3 gives 667 / 10 = 66.7.
      expect(days.map(day => day.finishedRate)).toEqual(days.map(day => Math.round((1000 * day.finishedTotal) / day.totalNum) / 10))
      expect([sum(days, day => day.totalNum), sum(days, day => day.finishedTotal)]).toEqual([
        ofMonth.totalNum,
        ofMonth.manualNum + ofMonth.abnormalNum,
      ])

      for (const dayTime of ['2025-06-01', '2025-06-17', '2025-06-18']) {
        const ofDay = await get(at('getDayRepairFinishedCount'), { dayTime, ...mill, ...process })
        // A day can occur in both the manual and the abnormal list, hence the sums below instead
        // of a single row.
        const same = days.filter(({ day }) => day === dayTime)
        const finished = ofDay.manualNum + ofDay.abnormalNum
        // The process list isn't narrowed by the filter, so it is narrowed here. For an empty
        // process, every() is true and all rows stay.
        const counted = (ofDay.workProcedureList as Counted[]).filter(one => Object.values(process).every(id => id === one.workProcedureId))
        expect([sum(same, day => day.totalNum), sum(same, day => day.finishedTotal)]).toEqual([ofDay.totalNum, finished])
        expect([ofDay.manualTaskList.length, ofDay.abnormalTaskList.length]).toEqual([ofDay.manualNum, ofDay.abnormalNum])
        // On a day without tasks the && yields 0, where the division would give NaN.
        expect([sum(counted, one => one.taskCount), ofDay.finishedRate]).toEqual([
          finished,
          ofDay.totalNum && Math.round((1000 * finished) / ofDay.totalNum) / 10,
        ])
      }
    },
  )
})

it('the park manager reads the same figures for a month in the year and in the month itself', async () => {
  const mills: { factoryName: string, taskMonthVoList: unknown[] }[] = await park(at('getFactoryMonthTaskTrend'), { year: 2025 })
  expect(mills.map(mill => mill.taskMonthVoList.length)).toEqual([6, 6, 6])
  const { totalNum, manualNum, abnormalNum } = await park(at('getMonthRepairFinishedCount'), { ...month, factoryCode })
  // June stands first in the year's list, and the second mill is the one that factoryCode selects.
  expect(mills[1]!.taskMonthVoList[0]).toEqual({ month: 6, reportTotal: totalNum, finishedTotal: manualNum + abnormalNum })
})

it('a late repair counts for the month in which the fault was reported', async () => {
  // Half an hour before the night shift ends, on the first morning of June.
  const { get, post } = phoneOf(createWorld({ start: '2025-06-01 09:30:00' }), 'xswxg')
  const may = async () =>
    (
      await get<{ taskMonthVoList: { month: number, finishedTotal: number }[] }[]>(at('getFactoryMonthTaskTrend'), { year: 2025 })
    )[0]!.taskMonthVoList.find(({ month }) => month === 5)!
  const before = await may()
  // This window spans the turn of the month, so it can hold open tasks that were reported in May.
  const night = { planStartTimeX: '2025-05-31 22:00:00', planEndTimeX: '2025-06-01 10:00:00' }
  const { taskList } = await get<{ taskList: { taskId: string, mechanicStatus: number }[] }>(at('getTaskAcceptList'), night)
  const { taskId } = taskList.find(task => task.mechanicStatus === 0)!
  await post(at('grab'), undefined, { taskId })
  await post(at('complete'), { taskId, mechanicRecord: '备件到了', mechanicFiles: 'photo-1' })
  // Spreading before also demands that nothing else in May's row changes; the repair done in June
  // adds one to May's finished total.
  expect(await may()).toEqual({ ...before, finishedTotal: before.finishedTotal + 1 })
})

// Each row gives a title, an endpoint, its query and a part of the expected message. Query type 7
// is the first number past the six states tested above.
it.each([
  ['the tasks of another mill', 'getRepairStatDetail', { ...shift, queryType: 1, factoryCode }, '不能查看该工厂'],
  ['the ranking of another mill', 'getFactoryRepairStatRank', { ...shift, postName: '细纱挡车工', factoryCode }, '不能查看该工厂'],
  ['the repairs of a worker in another mill', 'getFactoryRepairStatGrabRankDetail', { ...shift, jobNumber: '100075', factoryCode }, '不能查看该工厂'],
  ['the month of another mill', 'getMonthRepairFinishedCount', { ...month, factoryCode }, '不能查看该工厂'],
  ['a month that doesn\'t exist', 'getMonthRepairStatRank', { yearMonth: '2025-13', postName: '细纱挡车工' }, '月份无效'],
  ['a day that doesn\'t exist', 'getDayRepairFinishedCount', { dayTime: 'today' }, '时间无效'],
  ['a state that doesn\'t exist', 'getRepairStatDetail', { ...shift, queryType: 7 }, '参数无效'],
  ['a post that doesn\'t exist', 'getRepairStatRank', { ...shift, postName: '飞行员' }, '没有这个岗位'],
])('the leader of one mill can\'t read %s', async (_, name, query, reason) => {
  await expect(leader(at(name), query)).rejects.toThrow(reason)
})
