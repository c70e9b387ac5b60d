/*
 * Checks which repair actions a person is offered and what a tap on their buttons leads to.
 * `viewerOf` turns a name and a role into a viewer, `useOwnWork` builds the buttons for the
 * viewer's list of tasks, and `offersFor` answers for a single opened task. Toasts and recorded
 * actions end up in the same array, `phone.told`, which starts empty in each test.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { formatDateTime, type RoleCode } from '@/core'
import { offersFor, viewerOf, type MaintenanceTask, type Offer, type ViewerOptions } from '../model'
import { useOwnWork } from '../parts/useOwnWork'
import type { RepairActions } from '../parts/useRepairActions'

/**
 * `vi.mock` is moved above the imports, so the object that its factory refers to is created with
 * `vi.hoisted`. The mock looks up `phone.told` at the time of a toast and thus finds the array
 * that `beforeEach` has put there.
 */
const phone = vi.hoisted(() => ({ told: [] as string[] }))
vi.mock('@/platform', async original => ({ ...await original<object>(), showToast: (text: string) => phone.told.push(text) }))

beforeEach(() => { phone.told = [] })

/**
 * The name equals the `mechanicName` of `inRepair`, `done`, `electric` and `mended`, which makes
 * these the viewer's own. Options given by a caller replace the default as a whole: `{ alsoOwns }`
 * leaves `knowsDirectors` unset.
 */
const viewer = (roleCode: RoleCode, options: ViewerOptions = { knowsDirectors: true }) =>
  viewerOf({ name: '王强', roleList: [{ roleCode, roleName: '', systemId: 1 }] }, options)

it.each<[string, RoleCode, Offer[] | undefined, string[]]>([
  ['a mechanic', 'XSWXG_USER', undefined, ['撤销提交的完成', '转电气', '转其他机修']],
  ['an electrician', 'DQWXG_USER', undefined, ['撤销提交的完成', '转其他电气']],
  ['a director', 'XSZZ_USER', undefined, []],
  ['a mechanic among own tasks', 'XSWXG_USER', ['complete', 'callElectricians', 'giveAway'], ['维修完成', '转电气', '转其他机修']],
])('%s is offered the permitted actions', (_, role, offers, texts) => {
  const { actions } = useOwnWork(viewer(role), () => [], {} as RepairActions, offers)
  expect(actions.map(({ text }) => text)).toEqual(texts)
})

describe('a tap on a button', () => {
  const ago = (minutes: number) => formatDateTime(new Date(Date.now() - minutes * 60_000), 'yyyy-MM-dd HH:mm:ss')
  const inRepair = { taskId: '1', mechanicName: '王强', mechanicStatus: 1 }
  // Finished 30 minutes ago, this task can still be undone. With 61 minutes, as in the last case,
  // the tap asks for a selection although the task was toggled.
  const done = { ...inRepair, mechanicStatus: 9, mechanicCompleteTime: ago(30) }

  it.each<[string, MaintenanceTask, string, string[]]>([
    ['uses the selected task', inRepair, '转电气', ['callElectricians 1']],
    ['can undo a completion', done, '撤销提交的完成', ['undo 1']],
    ['can\'t give away a finished task', done, '转其他机修', ['请选择维修中的任务']],
    ['needs a selected task', { ...done, mechanicCompleteTime: ago(61) }, '撤销提交的完成', ['请先选择任务']],
  ])('%s', (_, task, text, told) => {
    // Writes to the same array as the toasts, so one comparison shows both that the right action
    // ran, as in `undo 1`, and that no message came with it, or the reverse.
    const act = (name: string) => (one: MaintenanceTask) => phone.told.push(`${name} ${one.taskId}`)
    const actions = { callElectricians: act('callElectricians'), undo: act('undo'), giveAway: act('giveAway') } as unknown as RepairActions
    const ticked = useOwnWork(viewer('XSWXG_USER'), () => [task], actions)
    ticked.toggle(task)
    ticked.actions.find(button => button.text === text)!.tap()
    expect(phone.told).toEqual(told)
  })
})

describe('an opened task offers', () => {
  const checked = { taskId: '1', taskStatus: 9, mechanicStatus: 9, recheckStatus: 0 }
  // The same person is mechanic and electrician here, so the difference between the first two
  // cases comes from the role alone.
  const electric = { taskId: '1', taskStatus: 3, mechanicName: '王强', mechanicStatus: 2, electricName: '王强', electricStatus: 1 }
  const mended = { ...checked, mechanicName: '王强', completeTime: formatDateTime(new Date(), 'yyyy-MM-dd HH:mm:ss') }

  it.each<[string, RoleCode, MaintenanceTask, boolean, Offer[]]>([
    ['the actions of the own trade to an electrician', 'DQWXG_USER', electric, false, ['complete', 'giveAway']],
    ['nothing to the mechanic meanwhile', 'XSWXG_USER', electric, false, []],
    ['nothing to a colleague of its mechanic', 'XSWXG_USER', { taskId: '1', mechanicName: '李梅', mechanicStatus: 1 }, false, []],
    ['an undo to its mechanic', 'XSWXG_USER', mended, false, ['undo']],
    ['no undo once the reporter has rated it', 'XSWXG_USER', { ...mended, evaluateStatus: 0 }, false, []],
    ['a recheck to the foreman', 'XSGDZ_USER', checked, true, ['reject', 'pass']],
    ['no recheck outside the page for rechecks', 'XSGDZ_USER', checked, false, []],
    ['no second recheck', 'XSGDZ_USER', { ...checked, recheckStatus: 1 }, true, []],
    ['no recheck to a worker', 'XSWXG_USER', checked, true, []],
  ])('%s', (_, role, task, forRecheck, offers) => {
    expect(offersFor(task, viewer(role), { forRecheck })).toEqual(offers)
  })

  it.each<[string, RoleCode, ViewerOptions['alsoOwns'], Partial<MaintenanceTask>, Offer[]]>([
    ['in repair the actions to a worker', 'XSWXG_USER', 'unnamedInRepair', { mechanicStatus: 1 }, ['complete', 'callElectricians', 'giveAway']],
    ['in repair nothing to a group leader', 'XSZZ_USER', 'unnamedInRepair', { mechanicStatus: 1 }, []],
    ['that is done nothing to a worker', 'XSWXG_USER', 'unnamedInRepair', { ...mended, mechanicName: undefined }, []],
    ['that is done an undo in the roller workshop', 'PKGDZ_USER', 'allAccepted', { ...mended, mechanicName: undefined }, ['undo']],
    ['that is done the same without the mechanics\' state', 'PKGDZ_USER', 'allAccepted',
      { ...mended, mechanicName: undefined, mechanicStatus: undefined }, ['undo']],
  ])('without the worker\'s name, a task %s', (_, role, alsoOwns, task, offers) => {
    // These tasks carry no worker's name, so ownership has to follow from `alsoOwns`:
    // `unnamedInRepair` covers a task in repair but not a finished one, while `allAccepted` still
    // allows the undo.
    expect(offersFor({ taskId: '1', ...task }, viewer(role, { alsoOwns }))).toEqual(offers)
  })
})
