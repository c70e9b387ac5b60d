import { beforeEach, expect, it } from 'vitest'
import { HOUR } from '../clock'
import { firstStays } from '../entities/dormitory/firstStays'
import { mealCardOf } from '../entities/dormitory/mealCards'
import { meterAt, meterRecharges } from '../entities/dormitory/meters'
import { isAt, stays } from '../entities/dormitory/moves'
import { residentsOf } from '../entities/dormitory/stays'
import { personBy } from '../entities/people'
import { phoneOf } from '../phone'
import { createWorld, type World } from '../world'

let world: World
beforeEach(() => { world = createWorld({ start: '2025-06-18 14:20:00' }) })

it('gives each a bed, men and women apart, also after weeks of moving', () => {
  world.clock.advance(20 * 24 * HOUR)
  const now = stays(world).filter(stay => isAt(stay, world.now()))
  expect(now.length).toBeGreaterThan(700)
  for (const { person, room } of now) {
    const mates = residentsOf(world, room)
    expect(mates.length, room.code).toBeLessThanOrEqual(room.beds)
    if (room.building.house !== 'couples') expect(mates.every(({ woman }) => woman === person.woman), room.code).toBe(true)
  }
})

it('tells who lives where', async () => {
  const stayOf = async (username: string, parkCode: string) => {
    const { get, person } = phoneOf(world, username)
    return get('hostel/hostelCheckIn/getCheckInByWorkCodeAndType', { workCode: person.workCode, parkCode })
  }
  const [fitter] = await stayOf('xswxg', '100201')
  expect((await stayOf('dqwxg', '100201'))[0].roomCode).toBe(fitter.roomCode)
  expect(await stayOf('new', '100201')).toEqual([])
  expect(await stayOf('sczg', '100301')).toMatchObject([{ checkInType: '差旅' }])
  expect(await phoneOf(world, 'sczg').get('hostel/hostelCheckIn/getUserParkList')).toMatchObject([{ parkCode: '100201' }, { parkCode: '100301' }])

  const other = personBy(world, 'username', 'dqwxg')!.workCode
  await expect(phoneOf(world, 'xswxg').get('hostel/hostelCheckIn/getCheckInByWorkCodeAndType', { workCode: other, parkCode: '100201' })).rejects.toThrow('他人')
  await expect(phoneOf(world, 'hqgly').get('hostel/hostelCheckIn/getEmployeeLockKeyInfo', { workCode: other })).rejects.toThrow('他人')
})

it('has each payment of a meal card follow from the one before', () => {
  const moves = mealCardOf(world, personBy(world, 'username', 'xswxg')!)
  expect(moves.filter(({ kind }) => kind === 'meal').length).toBeGreaterThan(300)
  let balance = 0
  for (const { kind, money, balance: after, at } of moves) {
    balance = Math.round(100 * (balance + (kind === 'recharge' ? money : -money))) / 100
    expect(after).toBe(balance)
    expect(after).toBeGreaterThan(0)
    expect(at.getTime()).toBeLessThanOrEqual(world.now().getTime())
  }
  expect(moves.at(-1)!.kind).toBe('meal')
})

it('recharges the meter of a room before it is empty', () => {
  const { room } = firstStays(world)[0]!
  const since = new Date(world.now().getTime() - 300 * 24 * HOUR)
  const recharges = meterRecharges(world, room, since)
  expect(recharges.length).toBeGreaterThan(4)
  for (const { at, money, balance } of recharges) {
    const before = meterAt(world, room, new Date(at.getTime() - HOUR)).balance
    expect(before).toBeGreaterThan(0)
    expect(balance - before).toBeCloseTo(money, -1)
  }
})
