/*
 * Checks the dormitory and logistics endpoints through the phones of different users: that totals
 * agree with the lists behind them, that users are refused what they have no right to, and that an
 * inspection counts in the right plan. Each test gets a fresh world at 14:20 on 18 June 2025, and
 * picks its reports, rooms and people from the world's own lists instead of fixed ids. Requests
 * then go through `phoneOf`, so the rights of the named account apply to them.
 */
import { beforeEach, expect, it } from 'vitest'
import { parks } from '../world/dormitory/estate'
import { inspections } from '../world/dormitory/inspections'
import { reports } from '../world/dormitory/repairs'
import { staysOf } from '../world/dormitory/stays'
import { letters } from '../world/letters/employeeVoice'
import { people, personBy, type Person } from '../world/people/people'
import { phoneOf } from '../phone'
import { createWorld, type World } from '../world'

let world: World
// A new world for each test, because some of them post inspections or try to change repairs, which
// would shift the counts of the others.
beforeEach(() => { world = createWorld({ start: '2025-06-18 14:20:00' }) })

const june = { startTime: '2025-06-01', endTime: '2025-06-30' }

it('each figure of logistics matches the rows that it leads to', async () => {
  const { get } = phoneOf(world, 'hqgly')
  const waiting = await get('hostel/homeTodo/getTodoList')
  // Each of these two items has to show the total of one list, limited to `handleStatus` 0 and to
  // reports up to the end of the current day.
  for (const [item, list] of [['5', 'apartmentPage'], ['6', 'publicPage']]) {
    const { total } = await get(`hostel/hostelRepairInfo/${list}`, { handleStatus: 0, reportEndTime: '2025-06-18 23:59:59' })
    expect(waiting[item!].taskCount).toBe(total)
  }
  const kinds = await get('hostel/hostelRepairInfo/statistics', { repairType: 1, yearMonth: '2025-06' })
  const month = await get('hostel/hostelRepairInfo/apartmentPage', {
    reportStartTime: '2025-06-01 00:00:00',
    reportEndTime: '2025-06-30 23:59:59',
  })
  // The kinds split the apartment repairs of the month without overlap or remainder, so their
  // counts have to add up to the total of the page for the same month.
  expect(kinds.reduce((sum: number, { count }: { count: number }) => sum + count, 0)).toBe(month.total)

  const { items } = await get('hostel/hostelInspectApp/statistics', june)
  expect(items.reduce((sum: number, { count }: { count: number }) => sum + count, 0)).toBe(
    (await get('hostel/hostelInspect/page', june)).total,
  )
  for (const { id, completedCount } of await get('hostel/hostelInspectPlan/list', {
    planStartDate: '2025-06-01',
    planEndDate: '2025-06-30',
  })) {
    const { detailList } = await get(`hostel/hostelInspectPlan/${id}`)
    // The plan's count in the list is compared with the rows of its own detail that have status 1,
    // so the two can't drift apart.
    expect(detailList.filter(({ status }: { status: number }) => status === 1)).toHaveLength(completedCount)
  }
})

it('a user can\'t read or change dormitory records without the right to them', async () => {
  const other = personBy(world, 'username', 'zldcg')!
  // An inspection of the room where somebody else stays, so that the fitter below isn't among its
  // residents.
  const foreign = inspections(world).find(({ room }) => room === staysOf(world, other)[0]!.room)!
  const report = reports(world).find(({ mended, room }) => !mended && room)!
  const fitter = phoneOf(world, 'xswxg')
  const clerk = phoneOf(world, 'hqgly_none')
  // Complete enough to be a real request, so that the refusals below are due to the rights of the
  // sender and not to a missing field.
  const handling = { repairId: report.id, userType: 1, workName: '王强', workPhone: '1', handleDesc: '好了' }
  const payments = 'canteen/mealCardChargeRecord/getMealConsumerRecordPageByPersonPin'

  // `toThrow` with a string looks for a part of the message. The parts differ by case, which shows
  // that each request fails for the expected reason.
  await expect(fitter.get(payments, { personPin: other.workCode, month: '2025-06' })).rejects.toThrow('他人')
  await expect(fitter.get(`hostel/hostelRepairInfoApp/details/${report.id}`)).rejects.toThrow('他人')
  await expect(fitter.get(`hostel/hostelInspectApp/details/${foreign.id}`)).rejects.toThrow('不能查看')
  await expect(
    fitter.post('hostel/hostelInspectApp/feedback', { id: foreign.id, feedbackContent: '好', feedbackMaterial: '1' }),
  ).rejects.toThrow('入住人')
  await expect(clerk.get('hostel/hostelRepairInfo/apartmentPage')).rejects.toThrow('没有')
  await expect(clerk.put('hostel/hostelRepairInfo/handle', handling)).rejects.toThrow('权限')
  await expect(clerk.get('hostel/hostelInspect/page', june)).rejects.toThrow('没有')
  await expect(clerk.post('hostel/hostelInspectApp', { buildingCode: foreign.room.code, score: 90, inspectOpinion: '好' })).rejects.toThrow(
    '没有',
  )
  // The right to inspect rooms doesn't include the right to handle repairs.
  await expect(phoneOf(world, 'hqgly_inspect').put('hostel/hostelRepairInfo/handle', handling)).rejects.toThrow('权限')

  // Even the account that may read the lists is bound to its own park, so this looks for a letter
  // and a report by people whose mill belongs to another one.
  const isElsewhere = ({ factory }: Person) => factory.parkCode !== phoneOf(world, 'hqgly').person.factory.parkCode
  const letter = letters(world).find(({ writer }) => isElsewhere(writer))!
  const elsewhere = reports(world).find(({ reporter }) => isElsewhere(reporter))!
  await expect(phoneOf(world, 'hqgly').get(`hostel/hostelFeedbackApp/${letter.id}`)).rejects.toThrow('他人')
  await expect(phoneOf(world, 'hqgly').get(`hostel/hostelRepairInfoApp/details/${elsewhere.id}`)).rejects.toThrow('他人')
})

it('the inspection of a room counts only in the plan that has the room', async () => {
  const { get, post } = phoneOf(world, 'hqgly_inspect')
  // Asks for the plans anew at each call, so the counts before and after an inspection can be
  // compared.
  const counts = () => get<{ id: string, inspectType: string, completedCount: number }[]>(
    'hostel/hostelInspectPlan/list',
    { planStartDate: '2025-06-01', planEndDate: '2025-06-30', parkId: 1 },
  )
  const before = await counts()
  // One plan with finished rooms and one without any. The second serves as a plan that doesn't
  // have the room.
  const [running, later] = [before.find(({ completedCount }) => completedCount)!, before.find(({ completedCount }) => !completedCount)!]
  const parkwide = before.find(({ inspectType }) => inspectType === '2')!
  const { detailList } = await get(`hostel/hostelInspectPlan/${running.id}`)
  // Two rooms of the running plan that haven't been inspected: the first is inspected below, and
  // the id of the second is used for a mismatch.
  const [{ id, roomCode }, next] = detailList.filter(({ status }: { status: number }) => !status)
  // `about` comes last and says which plan the inspection is for, while the room stays the same in
  // all the calls.
  const inspect = (about: object) => post('hostel/hostelInspectApp', { buildingCode: roomCode, score: 90, inspectOpinion: '好', ...about })

  await expect(inspect({ inspectPlanDetailId: `${later.id}-${roomCode}` })).rejects.toThrow('不在检查计划内')
  // This id belongs to the right plan but to another room than `buildingCode`, so it is refused
  // too.
  await expect(inspect({ inspectPlanDetailId: next.id })).rejects.toThrow('不在检查计划内')
  // Accepted, but it must not raise any count, neither that of the plan it names nor that of the
  // running plan that has the room.
  await inspect({ inspectPlanId: parkwide.id })
  expect(await counts()).toEqual(before)
  await inspect({ inspectPlanDetailId: id })
  // Only the running plan gains one. The comparison by identity works because `running` was taken
  // out of `before`.
  expect((await counts()).map(({ completedCount }) => completedCount)).toEqual(
    before.map(plan => plan.completedCount + (plan === running ? 1 : 0)),
  )
})

it('each park has an approver for rooms', async () => {
  for (const { parkCode } of parks) {
    const asking = people(world).find(({ factory, post }) => factory.parkCode === parkCode && post.roleCode === 'XSDCG_USER')!
    // Exactly one flow is expected for a worker of each park. A park without an approver would
    // leave its people unable to start the request.
    expect(
      await phoneOf(world, asking.username).get('task/combination/group/getCurrentUserStartFlowId', { itemCode: 'P004' }),
    ).toHaveLength(1)
  }
})

it.each(['visitor', 'hqgly_none'])('%s reads nothing about machines, neither repairs nor wipings', async username => {
  const { get } = phoneOf(world, username)
  // The request isn't refused but answered with zeros.
  expect(await get('admin/mesMaintenanceTask/getRepairStat', { yearMonth: '2025-06' })).toMatchObject({ totalNum: 0 })
  expect(await get('mesmultidata/wipingTask/day/stat', { workDate: '2025-06-18' })).toMatchObject({ planCount: 0 })
})

it('dormitory administrators read the same working hours as the workers themselves', async () => {
  // Reduces the shifts to their start and end, so that the two endpoints may differ in other
  // fields.
  const hours = (shifts: { planStartTimeX: string, planEndTimeX: string }[]) =>
    shifts.map(({ planStartTimeX, planEndTimeX }) => `${planStartTimeX} ${planEndTimeX}`)
  for (const name of ['xswxg', 'tjwy']) {
    const { person, get } = phoneOf(world, name)
    const own = await get('mesmultidata/ZelShiftSchedule/month/list', { yearMonth: '2025-06' })
    // Without this, two empty lists would pass as equal.
    expect(own).not.toHaveLength(0)
    expect(
      hours(
        await phoneOf(world, 'hqgly').get('mesmultidata/ZelShiftSchedule/month/user/list', {
          yearMonth: '2025-06',
          workCode: person.workCode,
        }),
      ),
    ).toEqual(hours(own))
  }
})
