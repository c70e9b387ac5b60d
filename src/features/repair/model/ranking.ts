import { number, record, text, type Read } from '@/core'
export const readWorkerRank = record({
  userName: text,
  /** The number of tasks by which the worker is ranked */
  grabTotal: number,
  rankNo: number,
})

/** The rank of each worker. Workers without tasks share the rank after the last worker with tasks. */
export function placesIn(workers: readonly Read<typeof readWorkerRank>[]) {
  const last = workers.findLast(({ grabTotal }) => grabTotal)
  const behind = last ? (last.rankNo ?? 0) + 1 : 1
  return workers.map(({ grabTotal, rankNo }) => grabTotal ? rankNo : behind)
}
