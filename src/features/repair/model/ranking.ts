import { number, record, text, type Read } from '@/core'
export const readWorkerRank = record({
  userName: text,
  /** The number of tasks that decides the rank */
  grabTotal: number,
  rankNo: number,
})
export type WorkerRank = Read<typeof readWorkerRank>

/** The place of each worker in a ranking. Workers without tasks share the place after the last one. */
export function placesIn(workers: readonly WorkerRank[]) {
  const last = workers.findLast(({ grabTotal }) => grabTotal)
  const behind = last ? (last.rankNo ?? 0) + 1 : 1
  return workers.map(({ grabTotal, rankNo }) => grabTotal ? rankNo : behind)
}
