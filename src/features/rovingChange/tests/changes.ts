import { phoneOf } from '@mill/phone'
import type { World } from '@mill/world'
import type { OwnChange } from '../api'
import type { RovingChange } from '../model'

/** The shift that runs at the beginning of each test. */
export const morning = { planStartTimeX: '2025-06-18 10:00:00', planEndTimeX: '2025-06-18 22:00:00', planStartTime: '2025-06-18' }

const changeUrl = (name: string) => `admin/mesChangeyarnTask/${name}`

export const changesOf = (world: World, username = 'xshsg') => phoneOf(world, username).get<RovingChange[]>(changeUrl('getList'), morning)

/** The open roving change that is due next. */
export const nextChange = async (world: World) => (await changesOf(world)).find(({ taskStatus }) => taskStatus === 0)!

/** The roving changes that a worker has joined in the shift of the tests. */
export const ownChanges = (world: World, username = 'xshsg') => {
  const { get, person } = phoneOf(world, username)
  return get<OwnChange[]>(changeUrl('rank/detail'), { ...morning, jobNumber: person.workCode })
}

export const startChange = (world: World, username: string, taskId: RovingChange['taskId']) =>
  phoneOf(world, username).post(changeUrl('join'), undefined, { taskId: String(taskId), trackNo: 5 })

export const recordChange = (world: World, username: string, joinStartTime = '2025-06-18 13:00:00') =>
  phoneOf(world, username).post(changeUrl('saveData'), {
    machineNo: '7',
    machineCode: 'Spinning-007',
    trackNo: '3',
    joinStartTime,
  })
