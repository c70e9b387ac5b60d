/**
 * Yarn faults that winding machines cut out. `under` is the group in which a fault is counted, `rate` its approximate
 * number in 100 km of yarn.
 */
export const defects: { name: string, under: 'YF' | 'YA' | 'FD' | 'PP', rate: number }[] = [
  { name: '棉结(N)', under: 'YF', rate: 11 },
  { name: '短粗节(S)', under: 'YF', rate: 14 },
  { name: '长粗节(L)', under: 'YF', rate: 2.2 },
  { name: '细节(T)', under: 'YF', rate: 3.4 },
  { name: '错支(C)', under: 'YF', rate: 0.7 },
  { name: '接头不良(J)', under: 'YF', rate: 2.6 },
  { name: '连续纱疵(PC)', under: 'YA', rate: 0.05 },
  { name: '周期纱疵(PF)', under: 'YA', rate: 0.03 },
  { name: '错支报警(CA)', under: 'YA', rate: 0.02 },
  { name: '条干报警(CV)', under: 'YA', rate: 0.04 },
  { name: '异纤', under: 'FD', rate: 5.5 },
  { name: '丙纶丝', under: 'PP', rate: 1.3 },
]

/** Faults of single spindles on winding machines. */
export const spindleTroubles = ['红灯超时', '接头失败', '张力异常', '反复切纱']

/** Highest unevenness (CVm) in percent that meets the standard, keyed by process. */
export const evenness: Record<string, number> = {
  WP_Card: 4.5,
  WP_PreDraw: 4,
  WP_EndDraw: 3,
  WP_Roving: 5,
  WP_Spinning: 14,
  WP_Winding: 14.5,
}

/** Approximate number of neps in a gram of cotton, keyed by process. */
export const neps: Record<string, number> = { WP_BP: 190, WP_Card: 48, WP_PreDraw: 45, WP_EndDraw: 43 }

/** Weight in grams of five metres of sliver, and the response field for it, keyed by process. */
export const slivers: Record<string, { field: string, weight: number }> = {
  WP_Card: { field: 'labRawSliver', weight: 25 },
  WP_PreDraw: { field: 'labSemiSilver', weight: 22 },
  WP_EndDraw: { field: 'labSilver', weight: 20 },
  WP_Roving: { field: 'labRoving', weight: 2.5 },
}

/** Approximate values of the figures that machines measure themselves, keyed by process and response field. */
export const measured: Record<string, Record<string, number>> = {
  WP_Card: { machineCottonLayer: 6.2 },
  WP_PreDraw: { machineCv: 3.2 },
  WP_EndDraw: { machineA: 0.4, machineD: 1.1, machineCv: 2.4, machine1mCv: 0.5, machine5mCv: 0.3 },
  WP_Roving: { machineCv: 4.3 },
}

/** Reasons for which machines call a yarn pusher, keyed by process. */
export const pushes: Record<string, string[]> = {
  WP_Winding: ['满筒待推走', '空筒管不足', '管纱不足'],
  WP_Spinning: ['满管纱待推走', '空管不足'],
}
