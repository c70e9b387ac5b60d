import type { Load } from '@/kit'

/** A load that stands still in one of its states. */
export const still = <T>(data: T, state: Load<T>['state'] = 'ready'): Load<T> =>
  ({ data, state, error: state === 'failed' ? new Error('服务器繁忙，请稍后再试') : null, busy: state === 'loading', reload: async () => {} })

export interface Frame { machineNum: string, left: number | null, right: number | null, shift: number, start: number, empty: number, behind: number, weak: number, wiped: number | null }

let seed = 7
const random = (below: number) => (seed = seed * 16807 % 2147483647) % below

export const frames = (count: number): Frame[] => Array.from({ length: count }, (_, index) => ({
  machineNum: String(index + 1), left: random(9), right: index % 7 === 3 ? null : random(9), shift: random(180), start: random(40),
  empty: random(12), behind: random(9), weak: random(5), wiped: index % 5 === 2 ? null : random(14),
}))

export interface Repair { taskId: number, machineNo: string, process: string, taskDesc: string, time: string, stopped: boolean, status: number, own: boolean | undefined }

const faults = ['钢领板升降异常', '断头多', '右侧12号锭子不转，锭带脱落，需要更换锭带并检查张力轮', '吸棉风机异响', '牵伸罗拉缠花']
export const repairs = (count: number): Repair[] => Array.from({ length: count }, (_, index) => ({
  taskId: index, machineNo: `${1 + random(120)}`, process: ['细纱', '粗纱', '络筒'][index % 3]!, taskDesc: faults[random(faults.length)]!,
  time: `05-03 ${String(10 + index % 12).padStart(2, '0')}:${String(random(60)).padStart(2, '0')}`, stopped: random(3) === 0, status: random(3), own: index % 4 === 1 ? true : index % 4 === 2 ? false : undefined,
}))

export const days = (count: number, of: (day: number) => number | null) =>
  Array.from({ length: count }, (_, index) => ({ at: `2024-05-${String(index + 1).padStart(2, '0')}`, value: of(index) }))
