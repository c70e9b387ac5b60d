import { number, record, text, type Read } from '@/core'
export const readWorkerRank = record({
  userName: text,
  /** How many tasks he is ranked by. */
  grabTotal: number,
  rankNo: number,
})
export type WorkerRank = Read<typeof readWorkerRank>

/** The place of each worker of a ranking: all who have nothing to show share the one behind the last. */
export function placesIn(workers: readonly WorkerRank[]) {
  const last = workers.findLast(({ grabTotal }) => grabTotal)
  const behind = last ? (last.rankNo ?? 0) + 1 : 1
  return workers.map(({ grabTotal, rankNo }) => grabTotal ? rankNo : behind)
}
