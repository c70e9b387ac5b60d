import { describe, expect, it } from 'vitest'
import { phoneOf } from '../phone'
import { createWorld } from '../world'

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
