import type { World } from '../../world'
import type { Person } from '../people/people'
import { share } from './counts'
import { repairColleaguesOf } from './scope'
import { partsOf, type Task } from './task'

const sidesOf = ({ mechanic, electric }: Task) => [mechanic, electric]

/** The people who work on a repair task or have finished a part of it. People who gave the task back don't count. */
export const grabbersOf = (task: Task) =>
  [...new Set(sidesOf(task).flatMap(side => [...partsOf(side).map(({ worker }) => worker), ...side?.status ? [side.worker!] : []]))]

/** The people who finished a part of a repair task. Empty until the whole task is done. */
export const finishersOf = (task: Task) =>
  task.done ? [...new Set(sidesOf(task).flatMap(partsOf).map(({ worker }) => worker))] : []

/** Counts the repair tasks that a repair worker and each of the colleagues grabbed and finished. */
export function workersOf(world: World, repairer: Person, tasks: readonly Task[]) {
  return repairColleaguesOf(world, repairer).map(worker => {
    const own = tasks.filter(task => grabbersOf(task).includes(worker))
    const finished = own.filter(task => finishersOf(task).includes(worker))
    return { worker, grabbed: own.length, finished: finished.length, finishRate: share(finished.length, own.length) }
  })
}

type WorkerFigures = ReturnType<typeof workersOf>[number]

/**
 * Returns a function that ranks a value among the given ones. The highest value has rank 1. Equal values share a
 * rank, and the next value has the next rank.
 */
function rankAmong(values: readonly number[]) {
  const ranks = [...new Set(values)].sort((a, b) => b - a)
  return (value: number) => ranks.indexOf(value) + 1
}

/** Returns a function that ranks a worker by one figure. Workers whose figure is 0 get 0 instead of a rank. */
export function rankBy(figure: 'grabbed' | 'finished' | 'finishRate', all: readonly WorkerFigures[]) {
  const rankOf = rankAmong(all.map(worker => worker[figure]))
  return (one: WorkerFigures) => one[figure] && rankOf(one[figure])
}

/** Ranks people by their totals. The person with the highest total comes first. */
export function ranked(totals: readonly (readonly [Person, number])[]) {
  const rankOf = rankAmong(totals.map(([, total]) => total))
  return totals
    .map(([{ workCode, name, post }, total]) => ({
      rankNo: rankOf(total),
      jobNumber: workCode,
      userName: name,
      postName: post.name,
      total,
    }))
    .sort((a, b) => a.rankNo - b.rankNo)
}
