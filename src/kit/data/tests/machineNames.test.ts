/*
 * Checks how much of a machine's name a user needs: the number alone, or with its process or mill
 * in front. nameMachines takes the role and the user's own process and mill from the mocked store.
 */
import { expect, test, vi } from 'vitest'
import { findAmbiguity, nameMachines } from '../machineNames'

/**
 * The same object is returned to the tested code each time, so a test switches the user by setting
 * currentRole before the call.
 */
const user = vi.hoisted(() => ({ currentRole: '', sessionInfo: { processName: 'WP_Roving', factoryName: '纺一厂' } }))
vi.mock('@/core', async () => ({
  ...await vi.importActual<object>('@/core/formats'),
  ...await vi.importActual<object>('@/core/session/workshops'),
  useSystemStore: () => user,
}))
vi.mock('../stores/userFactory', () => ({ isOfSeveralMills: (role: string) => role === 'PKKXG_USER' }))

const machine = (workProcedureName: string, machineNo = '2', factoryName = '纺一厂') => ({ workProcedureName, machineNo, factoryName })

// The user belongs to roving in 纺一厂. Their own roving machine is just "2", while a drawing frame
// gets its process, without the ending 工序.
test.each([
  ['the operator of a roving frame', 'CSDCG_USER', machine('粗纱工序'), '2'],
  ['the same, for a drawing frame', 'CSDCG_USER', machine('末并工序'), '末并 2'],
  ['a repairer of several processes', 'BCWXG_USER', machine('粗纱工序'), '粗纱 2'],
  ['an electrician', 'DQWXG_USER', machine('粗纱工序'), '粗纱 2'],
  ['the roller worker of several mills', 'PKKXG_USER', machine('粗纱工序'), '纺一厂 2'],
  ['the same operator, for another mill', 'CSDCG_USER', machine('粗纱工序', '2', '纺二厂'), '纺二厂 2'],
])('a machine\'s name is complete for %s', (_, role, one, name) => {
  user.currentRole = role
  expect(nameMachines([one])).toBe(name)
})

test('a process that the page\'s tab names isn\'t repeated in each row', () => {
  user.currentRole = 'BCWXG_USER'
  // The tab 末并 already says the process, 全部 doesn't.
  expect([findAmbiguity([machine('末并工序')], '末并').process, findAmbiguity([machine('末并工序')], '全部').process]).toEqual([false, true])
})
