/*
 * Checks the simulated dormitory: who lives where, what meal cards and room meters hold, and how
 * requests to move in, change rooms or leave take effect. Some tests read the world's own
 * functions, others act through phones as a resident or as the staff who approve requests. A
 * request changes a stay only after it has been approved and its day has come, so those tests
 * post, approve and then advance the clock in that order. Each test starts from a new world.
 */
import { beforeEach, expect, it } from 'vitest'
import { HOUR } from '../clock'
import { firstStays } from '../world/dormitory/firstStays'
import { mealCardOf } from '../world/dormitory/mealCards'
import { meterAt, meterRecharges } from '../world/dormitory/meters'
import { handledAt, isAt, stayFrom, stays } from '../world/dormitory/moves'
import { residentsOf } from '../world/dormitory/stays'
import { personBy } from '../world/people/people'
import { isApproved } from '../world/workflow/request'
import { requests } from '../world/workflow/store'
import { phoneOf } from '../phone'
import { createWorld, type World } from '../world'

let world: World
// Tests move the clock and leave requests behind, so a shared world would make their results
// depend on the order they run in.
beforeEach(() => { world = createWorld({ start: '2025-06-18 14:20:00' }) })

it('every resident has a bed, and men and women live apart, also after weeks of moves', () => {
  world.clock.advance(20 * 24 * HOUR)
  // A stay may have ended or not yet begun; only those that hold at this moment may fill a bed.
  const now = stays(world).filter(stay => isAt(stay, world.now()))
  // Without residents the loop below would pass without checking anything.
  expect(now.length).toBeGreaterThan(700)
  for (const { person, room } of now) {
    const mates = residentsOf(world, room)
    expect(mates.length, room.code).toBeLessThanOrEqual(room.beds)
    // The rule of one sex per room doesn't apply to the house for couples. The room code is passed
    // as a message, so a failure says which room is wrong.
    if (room.building.house !== 'couples') expect(mates.every(({ isWoman }) => isWoman === person.isWoman), room.code).toBe(true)
  }
})

it('the stays of a person name the room and the kind of stay', async () => {
  const stayOf = async (username: string, parkCode: string) => {
    const { get, person } = phoneOf(world, username)
    return get('hostel/hostelCheckIn/getCheckInByWorkCodeAndType', { workCode: person.workCode, parkCode })
  }
  const [fitter] = await stayOf('xswxg', '100201')
  // Both users must live in the same room, which ties the two accounts together.
  expect((await stayOf('dqwxg', '100201'))[0].roomCode).toBe(fitter.roomCode)
  expect(await stayOf('new', '100201')).toEqual([])
  // This user has a second stay in another park, so the park code decides which one is returned.
  expect(await stayOf('sczg', '100301')).toMatchObject([{ checkInType: '差旅' }])
  expect(await phoneOf(world, 'sczg').get('hostel/hostelCheckIn/getUserParkList')).toMatchObject([
    { parkCode: '100201' },
    { parkCode: '100301' },
  ])

  const other = personBy(world, 'username', 'dqwxg')!.workCode
  await expect(
    phoneOf(world, 'xswxg').get('hostel/hostelCheckIn/getCheckInByWorkCodeAndType', { workCode: other, parkCode: '100201' }),
  ).rejects.toThrow('他人')
  await expect(phoneOf(world, 'hqgly').get('hostel/hostelCheckIn/getEmployeeLockKeyInfo', { workCode: other })).rejects.toThrow('他人')
})

it('the check-ins of people who have their room are handled', () => {
  // An approval alone isn't enough: a request handled later than now has no stay to show yet.
  const approved = requests(world).filter(request => request.itemCode === 'P004' && isApproved(request) && handledAt(request)! <= world.now())
  expect(approved.length).toBeGreaterThan(20)
  // The stay must hold the same person object as the request, not merely an equal one.
  for (const request of approved) expect(stayFrom(world, request)?.person, request.applicant.name).toBe(request.applicant)
})

it('each balance of a meal card follows from the previous one', () => {
  const moves = mealCardOf(world, personBy(world, 'username', 'xswxg')!)
  expect(moves.filter(({ kind }) => kind === 'meal').length).toBeGreaterThan(300)
  let balance = 0
  for (const { kind, money, balance: after, at } of moves) {
    // Rounds to cents after every step, as the card does; otherwise fractions would pile up and
    // the exact comparison would fail after hundreds of meals.
    balance = Math.round(100 * (balance + (kind === 'recharge' ? money : -money))) / 100
    expect(after).toBe(balance)
    // As the balance starts at zero, this also requires the first move to be a recharge.
    expect(after).toBeGreaterThan(0)
    expect(at.getTime()).toBeLessThanOrEqual(world.now().getTime())
  }
  expect(moves.at(-1)!.kind).toBe('meal')
})

it('the meter of a room is recharged before it is empty', () => {
  const { room } = firstStays(world)[0]!
  const since = new Date(world.now().getTime() - 300 * 24 * HOUR)
  const recharges = meterRecharges(world, room, since)
  expect(recharges.length).toBeGreaterThan(4)
  for (const { at, money, balance } of recharges) {
    // Reads the meter one hour earlier, which must still show something left.
    const before = meterAt(world, room, new Date(at.getTime() - HOUR)).balance
    expect(before).toBeGreaterThan(0)
    // A precision of -1 allows a difference of just under 5, which leaves room for the power used
    // in that hour.
    expect(balance - before).toBeCloseTo(money, -1)
  }
})

it.each(['hqgly_none', 'xswxg'])('%s sees no requests of other people and can withdraw only their own', async username => {
  const { get, post, person } = phoneOf(world, username)
  const agreed = { isView: true, fileIdList: ['1', '2', '3', '4'] }
  await expect(get('hostel/hostelCheckInApplication/pageMobile', { month: '2025-06' })).rejects.toThrow('权限')
  // Asking for the tasks of staff isn't refused here but gives an empty list, unlike the page
  // above.
  expect((await post('hostel/hostelTask/queryTaskList', { status: 0, itemCode: 'P004' })).total).toBe(0)
  // Any stay of somebody else will do: the request is otherwise complete, so it can fail only
  // because the stay isn't the user's own.
  const other = firstStays(world).find(stay => stay.person !== person)!
  await expect(
    post('hostel/hostelCheckOutApplication/mobileApply', { ...agreed, checkinId: other.id, expectTime: '2025-06-20' }),
  ).rejects.toThrow('入住记录')
  const [own] = await get('hostel/hostelCheckIn/getCheckInByWorkCodeAndType', { parkCode: '100201' })
  // The stay is right this time, but the confirmation and the files in agreed are left out, so the
  // missing notice is what gets refused.
  await expect(post('hostel/hostelCheckOutApplication/mobileApply', { checkinId: own.id, expectTime: '2025-06-20' })).rejects.toThrow(
    '须知',
  )
  // The application is complete, but somebody who already has a room can't ask for another.
  await expect(
    post('hostel/hostelCheckInApplication/mobileApply', {
      ...agreed,
      workCode: person.workCode,
      checkInType: 1,
      startDate: '2025-06-20',
      isSingle: 1,
    }),
  ).rejects.toThrow('已有住宿')
})

it('a stay ends on the requested day, and a room change moves its applicant', async () => {
  const { get, post } = phoneOf(world, 'xswxg')
  // Reads the stay anew on each call; it is undefined once the person has none.
  const stay = async () => (await get('hostel/hostelCheckIn/getCheckInByWorkCodeAndType', { parkCode: '100201' }))[0]
  const before = await stay()
  const agreed = { isView: true, fileIdList: ['2', '3', '4'] }
  // Approves everything of this kind that waits for the leader, so the user's request is found
  // without knowing its task id. The key of the decision is made from the node: a nodeId of 'n1'
  // gives 'n1_approve_condition'.
  const decideAll = async (itemCode: string) => {
    const leader = phoneOf(world, 'hqgly_room')
    for (const { taskId, nodeId } of (await leader.post('hostel/hostelTask/queryTaskList', { status: 1, itemCode, size: 100 })).records)
      await leader.post('task/task/completeTask', { taskId, taskLocalParamMap: {}, paramMap: { [`${nodeId}_approve_condition`]: true } })
  }
  await post('hostel/hostelCheckInChange/apply', { ...agreed, checkInId: before.id, startDate: '2025-06-21', isSingle: 1 })
  await decideAll('P009')
  // From 18 June this leads to 20 June, one day before the change, so the approved request must
  // not have moved anybody yet.
  world.clock.advance(2 * 24 * HOUR)
  expect((await stay()).roomCode).toBe(before.roomCode)
  // One more day reaches 21 June, the requested date.
  world.clock.advance(24 * HOUR)
  const moved = await stay()
  expect(moved.roomCode).not.toBe(before.roomCode)

  // Uses the id read after the move, so it is the new room that is given up.
  await post('hostel/hostelCheckOutApplication/mobileApply', { ...agreed, checkinId: moved.id, expectTime: '2025-06-24' })
  await decideAll('P006')
  // Leads to 25 June, the day after the stay ends.
  world.clock.advance(4 * 24 * HOUR)
  expect(await stay()).toBeUndefined()
  const [left] = (await get('hostel/hostelCheckOutApplication/history')).records
  expect(left).toMatchObject({ approvalStatus: 5, endDate: '2025-06-24' })
  // The history gives building and room separately, and together they must spell the full name
  // shown while the person lived there.
  expect(`${left.buildingLocation}${left.roomName}`, 'says of which building').toBe(moved.fullRoomName)
})

it('a stay can have one open request, and applicants can\'t approve their own', async () => {
  const { get, post, person } = phoneOf(world, 'hqgly_room')
  const agreed = { isView: true, fileIdList: ['1', '2', '3', '4'] }
  const [stay] = await get('hostel/hostelCheckIn/getCheckInByWorkCodeAndType', { parkCode: person.factory.parkCode })
  const leave = () => post('hostel/hostelCheckOutApplication/mobileApply', { ...agreed, checkinId: stay.id, expectTime: '2025-06-20' })
  await leave()
  await expect(leave()).rejects.toThrow('正在处理')
  const move = { ...agreed, checkInId: stay.id, startDate: '2025-06-21', isSingle: 1 }
  // The open check-out also blocks a room change, so the limit holds across kinds of request.
  await expect(post('hostel/hostelCheckInChange/apply', move)).rejects.toThrow('正在处理')
  // The same user is asked as approver. A page of 100 makes it unlikely that their own request is
  // missing just because it stands further down.
  const waiting = await post('hostel/hostelTask/queryTaskList', { status: 1, itemCode: 'P006', size: 100 })
  expect(waiting.records.map(({ workCode }: { workCode: string }) => workCode)).not.toContain(person.workCode)
})
