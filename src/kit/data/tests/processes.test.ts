/*
 * Checks which process tabs a user gets, which one is selected and which rows it leaves visible.
 * The mocked back end answers with the processes in mill.processes or with a list of mills, and
 * the real readers parse both. The ids of processes come only with these replies, so tests call
 * settled() before they compare tabs. Role, mill and processes are reset before each test.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import type { Reader } from '@/core'
import { useProcessTabs } from '../useProcessTabs'
import { inPage, settled } from './inPage'

const user = vi.hoisted(() => ({ role: 'YZBZ_USER', factoryCode: 'A' }))
const mill = vi.hoisted(() => ({ processes: [] as string[][] }))

vi.mock('@/platform', async () => (await import('./inPage')).platform)
vi.mock('@/core', async () => ({
  ...await vi.importActual<object>('@/core/session/workshops'),
  ...await vi.importActual<object>('@/core/requests/readers'),
  onSessionEnd: () => {},
  useOpenPage: () => ({}),
  useSystemStore: () => ({ currentRole: user.role, sessionInfo: { factoryCode: user.factoryCode, processName: 'WP_Roving' } }),
  // The list of mills is a reply of its own. B comes without processes, which makes the tabs fall
  // back to those of the user's mill, and C brings one that mill.processes lacks.
  apiGet: async (request: unknown, read: Reader<unknown>) => read(request === 'admin/user/getParkAndFactoryList'
    ? [{ code: 'B', name: '纺二厂' }, { code: 'C', name: '纺三厂', wpProcessList: [{ id: 'e', code: 'WP_EndDraw', label: '末并工序' }] }]
    : mill.processes.map(([id, code, label]) => ({ id, code, label }))),
}))

/**
 * The first two rows are both spinning, one by id and one by a name without the ending 工序. The
 * last row names no process, so it counts only under 全部: 2 + 1 + 0 are three of the four rows.
 */
const wipings = [{ workProcedureId: 's' }, { workProcedureName: '细纱' }, { workProcedureId: 'c' }, { workProcedureId: null }]

beforeEach(() => {
  setActivePinia(createPinia())
  Object.assign(user, { role: 'YZBZ_USER', factoryCode: 'A' })
  mill.processes = [['s', 'WP_Spinning', '细纱工序'], ['r', 'WP_Roving', '粗纱工序'], ['c', 'WP_Card', '梳棉工序'], ['b', 'WP_BP', '抓棉工序']]
})

/**
 * Writes tabs as text: label, count if there is one, and a star after the selected tab.
 */
const told = ({ entries, selected }: ReturnType<typeof useProcessTabs>['tabs']) =>
  entries.map(({ label, count = '', value }) => `${label}${count}${value === selected ? '*' : ''}`).join(' ')

// The last column is the number of visible rows. It doesn't depend on the tabs: a role without
// tabs still gets only the 2 rows of the requested process, and all 4 if none was requested. 打包 is
// offered with a count of 0 although the reply doesn't contain it.
it.each<[string, string, Parameters<typeof useProcessTabs>[0], string, number]>([
  ['all rows at first', 'YZBZ_USER', {}, '全部4* 细纱2 粗纱0 梳棉1', 4],
  ['those of the process requested by its id', 'YZBZ_USER', { asked: 's' }, '全部4 细纱2* 粗纱0 梳棉1', 2],
  ['those of the process requested by its code', 'YZBZ_USER', { asked: 'WP_Card' }, '全部4 细纱2 粗纱0 梳棉1*', 1],
  ['the processes of a workshop to its people', 'BCWXG_USER', {}, '全部4* 粗纱0', 4],
  ['those of the requested process, even without tabs', 'XSDCG_USER', { asked: 's', roles: ['YZBZ_USER'] }, '', 2],
  ['packing, even if the list of processes lacks it', 'ZLWXG_USER', { codes: ['WP_Card', 'WP_Package'] }, '全部4* 梳棉1 打包0', 4],
  ['the processes of the user\'s mill if those of the chosen one are missing', 'YZBZ_USER', { mill: () => 'B' }, '全部4* 细纱2 粗纱0 梳棉1', 4],
  ['all rows if there are no tabs', 'XSDCG_USER', { roles: ['YZBZ_USER'] }, '', 4],
])('the process tabs show %s', async (_, role, options, tabs, rows) => {
  user.role = role
  const [process] = inPage(() => useProcessTabs({ rows: () => wipings, ...options }))
  await settled()
  expect([told(process.tabs), process.shown.value.length]).toEqual([tabs, rows])
})

it('a mill without the initial process begins with its first one', async () => {
  // The mill has no WP_EndDraw, so that request can't be met and the first tab is selected. With
  // single there is no tab 全部, hence a process has to be chosen.
  const [{ tabs }] = inPage(() => useProcessTabs({ single: true, codes: ['WP_Roving', 'WP_EndDraw', 'WP_Card'], asked: 'WP_EndDraw' }))
  await settled()
  expect([told(tabs), tabs.params]).toEqual(['粗纱* 梳棉', { workProcedureId: 'r' }])
})

it('requests for a single process wait for its id', async () => {
  const [{ tabs }] = inPage(() => useProcessTabs({ single: true, codes: ['WP_Card', 'WP_Roving'], asked: 'WP_Roving' }))
  // params is null until the id is known. A request sent earlier would lack the process it is
  // meant for.
  expect([told(tabs), tabs.params]).toEqual(['', null])
  await settled()
  // The tabs follow the order of codes, not that of the reply, which has 粗纱 before 梳棉.
  expect([told(tabs), tabs.params]).toEqual(['梳棉 粗纱*', { workProcedureId: 'r' }])
})

it('a user without a mill of their own is offered the processes of the chosen mill', async () => {
  user.factoryCode = ''
  const [{ tabs }] = inPage(() => useProcessTabs({ single: true, codes: ['WP_Roving', 'WP_EndDraw'], asked: 'WP_EndDraw', mill: () => 'C' }))
  expect(tabs.params).toBeNull()
  await settled()
  // The id "e" can only come from the processes of mill C, as mill.processes has none with it.
  expect([told(tabs), tabs.params]).toEqual(['末并*', { workProcedureId: 'e' }])
})

// The field process may hold a code or a name, and names occur with and without 工序. All these
// spellings have to lead to the same tab.
it.each<[string, Record<string, string>[]]>([
  ['by its id', [{ workProcedureId: 'e' }]],
  ['by its code', [{ processName: 'WP_EndDraw' }, { process: 'WP_EndDraw' }]],
  ['by its name', [{ process: '末并' }, { workProcedureName: '末并工序' }]],
])('a row that names its process only %s is counted and shown', async (_, rows) => {
  mill.processes = [['s', 'WP_Spinning', '细纱工序'], ['e', 'WP_EndDraw', '末并工序']]
  const [{ tabs, shown }] = inPage(() => useProcessTabs({ rows: () => rows, codes: ['WP_Spinning', 'WP_EndDraw'], asked: 'e' }))
  await settled()
  expect([told(tabs), shown.value]).toEqual([`全部${rows.length} 细纱0 末并${rows.length}*`, rows])
})

// The code can't tell these two apart, so rows are counted by id: two for "p" and one for "e". A
// single entry in codes also has to yield both tabs.
it.each([undefined, ['WP_Draw']])('two processes with the same code have a tab each (codes: %j)', async codes => {
  mill.processes = [['p', 'WP_Draw', '预并工序'], ['e', 'WP_Draw', '末并工序']]
  const rows = [{ workProcedureId: 'p' }, { workProcedureId: 'p' }, { workProcedureId: 'e' }]
  const [{ tabs }] = inPage(() => useProcessTabs({ rows: () => rows, codes, asked: 'e' }))
  await settled()
  expect([told(tabs), tabs.params]).toEqual(['全部3 预并2 末并1*', { workProcedureId: 'e' }])
})
