import { describe, expect, it } from 'vitest'
import { phoneOf } from '../phone'
import { createWorld } from '../world'
import { runsOf } from '../world/output/operators'
import { payOn } from '../world/pay/shiftPay'
import { colleaguesOf } from '../world/people/people'
import { habitOn } from '../world/shifts/habits'
import { presenceIn } from '../world/shifts/roster'
import { shiftAt } from '../world/shifts/shifts'
import { agreeToLeave } from './agreeToLeave'
import './stillClock'

describe('leave for the running night shift', () => {
  const world = createWorld({ start: '2025-06-19 02:00:00' })
  const ask = (username: string, day: string) => phoneOf(world, username).post('task/process-instance/startProcessInstance', {
    flowId: 'P003',
    paramMap: { leaveStartDate: `${day} 00:00`, leaveEndDate: `${day} 00:00`, leaveStartDateType: 0, leaveEndDateType: 0 },
  })

  it('can be asked for until the shift ends, but not by day workers, who have gone home', async () => {
    await ask('xsdcg', '2025-06-18')
    await expect(ask('xsdcg', '2025-06-17')).rejects.toThrow('不能早于今天')
    await expect(ask('xskcg', '2025-06-18')).rejects.toThrow('不能早于今天')
    world.clock.set('2025-06-19 10:00:00')
    await expect(ask('xsdcg', '2025-06-18')).rejects.toThrow('不能早于今天')
  })
})

describe('a leave that is agreed after work has begun', () => {
  const day = '2025-06-18'
  const world = createWorld({ start: `${day} 14:30:00` })
  const { get, person } = phoneOf(world, 'xsdcg')
  const read = async () => {
    const { dayIncome, dayOutput } = await get('mesmultidata/income/day/get', { workStartTime: `${day} 10:00:00` })
    const { status, officeTime } = await get('mesmultidata/shiftgroupbyuserdateT8/detail', { planTime: day })
    return { dayIncome, dayOutput, status, officeTime }
  }

  it('keeps the hours, output and pay until then', async () => {
    world.clock.set(`${day} 15:00:00`)
    const before = await read()
    expect(before.dayOutput).toBeGreaterThan(300)
    agreeToLeave(world, person, day, 0)
    world.clock.set(`${day} 22:30:00`)
    expect(await read()).toEqual({ ...before, status: '迟到-请假' })
  })

  it('changes nothing if the shift is over', async () => {
    const mate = colleaguesOf(world, person).find(one => one !== person && habitOn(world, one, day) === '正常')!
    const shift = shiftAt(world, new Date(`${day}T12:00`))
    const account = () => [payOn(world, mate, day), runsOf(world, mate, shift), presenceIn(world, mate, shift)]
    const before = account()
    world.clock.set('2025-06-21 12:00:00')
    agreeToLeave(world, mate, day, 0)
    expect(account()).toEqual(before)
  })
})
