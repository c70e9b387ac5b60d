/*
 * Checks the orders for cotton plates on the pluckers, from placing them to cancelling, completing
 * or using them up. Every test gets its order from a helper that looks for a side open to users,
 * posts it as an operator and then reads the records, which list the newest plate first. The tests
 * then compare counts and weights with other reports, follow the status of one plate over time,
 * and run the mill for many rounds to see that a side never has two running plates.
 */
import './stillClock'
import { expect, it } from 'vitest'
import { HOUR, MINUTE } from '../clock'
import { phoneOf } from '../phone'
import { createWorld } from '../world'

const start = '2025-06-18 14:20:00'
const at = (name: string) => `mesmultidata/plucker/${name}`
const shift = { startTime: '2025-06-18 10:00:00', endTime: '2025-06-18 22:00:00' }
const month = { startTime: '2025-06-01 00:00:00', endTime: '2025-06-30 23:59:59' }

type Phone = ReturnType<typeof phoneOf>

/** Returns the request body that orders a plate on the side which the simulated people leave to users. */
async function freeSide({ get, person }: Phone) {
  const { pluckerTaskOutput: [{ machineItems }] } = await get(at('tasks'))
  // At least one machine must accept orders at this moment; otherwise there is nothing to
  // destructure and the helper throws.
  const plucker = machineItems.find(({ isPluckerOrder }: { isPluckerOrder: boolean }) => isPluckerOrder)
  const { machineId, upperLimitHeight, lowerLimitHeight, range, isAPluckerOrder } = plucker
  // The limits and the range are copied from the machine, so the body is valid as it stands. Side
  // 0 is chosen if it takes orders, else side 1.
  return { machineId, upperLimitHeight, lowerLimitHeight, range, pluckerSide: isAPluckerOrder ? 0 : 1, employeeId: person.userId }
}

it('the counts of plates match the lists of the shift and the month, and only plates that count are weighed', async () => {
  const world = createWorld({ start })
  const operator = phoneOf(world, 'qhdcg')
  await operator.post(at('orders'), await freeSide(operator))
  const leader = phoneOf(world, 'qslzz')
  const workStartTime = shift.startTime
  // Both lists are read before the cancellation below, so they still contain the plate that is
  // about to be cancelled.
  const [plates, ofMonth] = [await leader.get(at('records'), shift), await leader.get(at('records'), month)]
  // The cancelled plate remains in the counts of shift and month but no longer adds to the output,
  // which is the difference the rest of this test relies on.
  await operator.post(at(`orders/cancel/${plates[0].id}`))

  const rows = await leader.get('mesmultidata/output/QSLZZ/day/list', { workStartTime })
  expect(rows.find(({ processName }: { processName: string }) => processName === 'WP_BP'))
    .toMatchObject({ pluckerShiftCount: plates.length, pluckerMonthCount: ofMonth.length })

  const { details } = await leader.get('mesmultidata/output/QSLZZ/day/detail', { workStartTime, type: 1, wpProcessName: 'WP_BP' })
  const power = await leader.get('mesmultidata/power/QSLZZ/list', { workDate: workStartTime, processType: 'WP_BP' })
  for (const side of details) {
    // The report names a side by machine number and side together: the name '1号抓棉机' is cut to '1'
    // before pluckerSide is appended.
    const own = plates.filter(
      ({ name, pluckerSide }: Record<string, string>) => name!.replace('号抓棉机', '') + pluckerSide === side.machineNum,
    )
    const tons = own
      .filter(({ id }: { id: string }) => id !== plates[0].id)
      .reduce((sum: number, { weight }: { weight: number }) => sum + weight, 0)
    // The count includes the cancelled plate, while tons leaves it out. Rounding to two decimals
    // removes the remainders of adding fractions.
    expect([side.pluckerShiftCount, side.output]).toEqual([own.length, Math.round(tons * 100) / 100])
    expect(power.find(({ machineNo }: { machineNo: string }) => machineNo === side.machineNum).pluckerShiftCount).toBe(own.length)
  }
})

it('a side of a plucker takes one order until its cotton is used up or the plate is ended', async () => {
  const world = createWorld({ start })
  const [operator, leader, stranger] = [phoneOf(world, 'qhdcg'), phoneOf(world, 'yycz'), phoneOf(world, 'qsljl')]
  const order = await freeSide(operator)
  // Each entry spoils one field of an otherwise valid order, so the rejection can only come from
  // that field.
  for (const wrong of [{ lowerLimitHeight: 1200 }, { range: 0 }, { pluckerSide: 2 }, { machineId: 'x' }, { employeeId: '1' }])
    await expect(operator.post(at('orders'), { ...order, ...wrong })).rejects.toThrow()
  // The leader gives their own id, so it is their role that is refused: the message asks for an
  // operator.
  await expect(leader.post(at('orders'), { ...order, employeeId: leader.person.userId })).rejects.toThrow('挡车工')

  // Both orders are sent before either is answered. Exactly one may win the side, and the statuses
  // are sorted because it doesn't matter which.
  const both = await Promise.allSettled([operator.post(at('orders'), order), operator.post(at('orders'), order)])
  expect(both.map(({ status }) => status).sort()).toEqual(['fulfilled', 'rejected'])
  // The window ends one second after the start of the world, yet includes the new plate; its order
  // is still waiting.
  const [{ id, pluckerOrderStatus }] = await stranger.get(at('records'), { ...shift, endTime: '2025-06-18 14:20:01' })
  expect(pluckerOrderStatus).toBe('Created')
  const read = async () => (await operator.get(at(`records/${id}`))).recordInfo
  expect((await read()).employeeName).toBe(operator.person.name)

  world.clock.advance(20 * MINUTE)
  expect((await read()).pluckerOrderStatus).toBe('InProgress')
  await expect(stranger.post(at(`orders/complete/${id}`))).rejects.toThrow()
  await leader.post(at(`orders/complete/${id}`))
  await expect(leader.post(at(`orders/complete/${id}`))).rejects.toThrow('已出库')
  // Completing changes only orderAddonsStatus; the plate itself stays in progress until it is
  // completed manually.
  expect(await read()).toMatchObject({ pluckerOrderStatus: 'InProgress', orderAddonsStatus: 'Outbound' })
  await leader.post(at(`orders/manual-complete/${id}`))
  const listed = await operator.get(at('records'), shift)
  expect(listed.find((plate: { id: string }) => plate.id === id).pluckerOrderStatus).toBe('Outbound')
  // The ended plate has freed its side, so the helper offers the very same order again.
  expect(await freeSide(operator)).toEqual(order)
  await expect(operator.post(at(`orders/cancel/${id}`))).rejects.toThrow('已完成')

  await operator.post(at('orders'), order)
  // Nobody ends this plate: seven hours use up its cotton, and the side must then accept the next
  // order by itself.
  world.clock.advance(7 * HOUR)
  await operator.post(at('orders'), order)
})

it('plates on the same side never overlap, however long the mill runs', async () => {
  const world = createWorld({ start })
  const operator = phoneOf(world, 'qhdcg')
  // Forty rounds of 47 minutes make 31 hours and 20 minutes, so the run passes several changes of
  // shift.
  for (let round = 0; round < 40; round++) {
    const {
      pluckerTaskOutput: [{ machineItems }],
    } = await operator.get(at('tasks'))
    // The helper would throw when no side is open, so such a round places no order.
    if (machineItems.some(({ isPluckerOrder }: { isPluckerOrder: boolean }) => isPluckerOrder))
      await operator.post(at('orders'), await freeSide(operator))
    const [newest] = await operator.get(at('records'), month)
    // Every third round frees a side early, unless its newest plate has already been cancelled.
    if (round % 3 === 0 && newest.pluckerOrderStatus !== 'Canceled') await operator.post(at(`orders/cancel/${newest.id}`))
    world.clock.advance(47 * MINUTE)
  }
  const plates = await operator.get(at('records'), month)
  expect(new Set(plates.map(({ id }: { id: string }) => id)).size).toBe(plates.length)
  const running = plates.filter(({ pluckerOrderStatus }: { pluckerOrderStatus: string }) =>
    ['Created', 'InProgress'].includes(pluckerOrderStatus),
  )
  // Two running plates on one side would give the same key, making the set smaller than the list.
  expect(new Set(running.map(({ name, pluckerSide }: Record<string, string>) => name! + pluckerSide)).size).toBe(running.length)
})
