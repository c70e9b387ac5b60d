/*
 * Lets five users send 1000 random repair actions and checks that a refused action changes
 * nothing, that no task gets into an unlisted state and that the lists of grabbed tasks agree with
 * each other. The start time seeds the generator, so each case draws the same choices on every
 * run.
 */
import { expect, it } from 'vitest'
import { MINUTE, writeTime } from '../clock'
import { shiftAt } from '../world/shifts/shifts'
import { phoneOf } from '../phone'
import { Random } from '../random'
import { createWorld } from '../world'
import { taskBy } from '../world/tasks/store'
import { grabbersOf } from '../world/tasks/workers'

type Phone = ReturnType<typeof phoneOf>

const at = (name: string) => `admin/mesMaintenanceTask/${name}`
const work = { mechanicRecord: '换了轴承', mechanicFiles: 'photo-1' }

/**
 * Nothing here looks at the state of the task first, so an attempt may well be refused, which the
 * test needs as much as the successes.
 */
const attempts: ((phone: Phone, taskId: string) => Promise<unknown>)[] = [
  ({ post }, taskId) => post(at('grab'), undefined, { taskId }),
  ({ post }, taskId) => post(at('complete'), { taskId, ...work }),
  ({ post }, taskId) => post(at('transferToElectric'), { taskId, transferStatus: 0, ...work }),
  ({ post }, taskId) => post(at('transferToElectric'), { taskId, transferStatus: 1 }),
  ({ post }, taskId) => post(at('electricComplete'), { taskId, completeStatus: 0, ...work }),
  ({ post }, taskId) => post(at('electricComplete'), { taskId, completeStatus: 1, ...work }),
  ({ post }, taskId) => post(at('transferToMechanic'), undefined, { taskId }),
  ({ post }, taskId) => post(at('transferToOtherElectric'), undefined, { taskId }),
  ({ post }, taskId) => post(at('undoFinish'), [taskId]),
  ({ post }, taskId) => post(at('batchCheck'), { taskIds: [taskId], recheckStatus: 9 }),
  ({ post }, taskId) => post(at('evaluate'), { taskId, evaluateStatus: 1 }),
]

/**
 * The expected states of repair tasks: status for the mechanics, status for the electricians ("-" if they weren't
 * called), status of the whole task.
 */
const states = ['0 - 0', '1 - 1', '9 - 9', '2 0 2', '2 1 3', '2 9 9', '0 2 0', '1 2 1', '9 2 9']

it.each(['2025-06-18 21:30:00', '2025-12-31 23:30:00', '2028-02-29 09:30:00'])(
  'the records stay consistent while users do everything at random, from %s on',
  async start => {
    const world = createWorld({ start })
    const chance = new Random(start)
    const operator = phoneOf(world, 'xsdcg')
    const phones = ['xswxg', 'xsgdz', 'dqwxg', 'eleforeman'].map(username => phoneOf(world, username))

    // Numbers of two digits give three-digit codes, 010 to 029, and as many reports as the page
    // below can hold.
    for (let machine = 10; machine < 30; machine++)
      await operator.post('admin/sysRepairReport', {
        machineId: `10020101-Spinning-0${machine}`,
        faultType: 1,
        faultDescription: '断头多',
        faultFiles: 'photo-2',
      })
    const { start: from, end: to } = shiftAt(world)
    const taskIds: string[] = (await operator.get(at('page'), { size: 20 })).records.map(({ taskId }: { taskId: string }) => taskId)

    // `toEqual` ignores undefined fields, so the duration takes no part in the comparison.
    const read = async (taskId: string) => ({ ...await operator.get(at(taskId)), faultDuration: undefined })
    const seen = new Set<string>()
    for (let turn = 0; turn < 1000; turn++) {
      const taskId = chance.pick(taskIds)
      const before = await read(taskId)
      // Any rejection counts as a refusal here instead of ending the test. The action is drawn
      // before the user; another order would change the course that a seed gives.
      const isDone = await chance.pick(attempts)(chance.pick([...phones, operator]), taskId).then(() => true, () => false)
      const after = await read(taskId)
      if (!isDone) expect(after).toEqual(before)
      // A task with the values 0, null and 0 is noted as "0 - 0".
      seen.add([after.mechanicStatus, after.electricStatus ?? '-', after.taskStatus].join(' '))
      // Runs on turns 0, 50 and so on up to 950, so the clock moves by twenty minutes in all.
      if (turn % 50 === 0) world.clock.advance(MINUTE)
    }
    // Each state seen must be listed, but a listed one need not turn up. The next line keeps a run
    // from passing in which hardly any action succeeded.
    expect(states).toEqual(expect.arrayContaining([...seen]))
    expect(seen.size).toBeGreaterThan(4)

    const shift = { planStartTimeX: writeTime(from), planEndTimeX: writeTime(to) }
    for (const { get, person } of phones) {
      const [{ taskAcceptStatistics }, grabbed, own] = await Promise.all(
        ['getTaskAcceptList', 'getIsGrabList', 'getDayMyTaskList'].map(list => get(at(list), shift)),
      )
      const tiles: { userName: string, grabTotal: number }[] = grabbed.taskGrabUserRankVoList
      expect(tiles.reduce((sum, { grabTotal }) => sum + grabTotal, 0)).toBe(taskAcceptStatistics.grabTotal)
      // The list also holds tasks that the worker gave back and that no colleague has grabbed yet.
      const kept = own.taskList.filter(({ taskId }: { taskId: string }) => grabbersOf(taskBy(world, taskId)!).includes(person))
      // A worker without a tile must have no kept tasks either.
      expect(kept).toHaveLength(tiles.find(({ userName }) => userName === person.name)?.grabTotal ?? 0)
    }
    expect(world.faults).toEqual([])
  },
)
