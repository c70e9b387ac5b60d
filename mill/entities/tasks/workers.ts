import type { World } from '../../world'
import type { Person } from '../people'
import { share } from './counts'
import { matesOf } from './scope'
import type { Task } from './task'

const sidesOf = ({ mechanic, electric }: Task) => [mechanic, electric].flatMap(side => side?.status ? [side] : [])

/** Who has a task, or had it last; some have gone through the hands of both trades. */
export const grabbersOf = (task: Task) => sidesOf(task).map(({ worker }) => worker!)

/** Those of them who have done their part of a finished task. */
export const finishersOf = (task: Task) => task.done ? sidesOf(task).filter(({ completed }) => completed).map(({ worker }) => worker!) : []

/** What each of a repairer's mates and he himself have done of some tasks, the busiest first. */
export function workersOf(world: World, repairer: Person, tasks: readonly Task[]) {
  return matesOf(world, repairer).map(worker => {
    const own = tasks.filter(task => grabbersOf(task).includes(worker))
    const finished = own.filter(task => finishersOf(task).includes(worker))
    return { worker, grabbed: own.length, finished: finished.length, finishRate: share(finished.length, own.length) }
  })
}

type WorkerFigures = ReturnType<typeof workersOf>[number]

/** Equals share a rank, and the next one follows without a gap. Whoever has nothing to show has none. */
export function rankBy(figure: 'grabbed' | 'finished' | 'finishRate', all: readonly WorkerFigures[]) {
  const values = [...new Set(all.map(worker => worker[figure]))].filter(value => value > 0).sort((a, b) => b - a)
  return (one: WorkerFigures) => values.indexOf(one[figure]) + 1
}

/** People by a total, the highest first; equals share a rank. */
export function ranked(totals: readonly (readonly [Person, number])[]) {
  const ranks = [...new Set(totals.map(([, total]) => total))].sort((a, b) => b - a)
  return totals
    .map(([{ workCode, name, post }, total]) => ({ rankNo: ranks.indexOf(total) + 1, jobNumber: workCode, userName: name, postName: post.name, total }))
    .sort((a, b) => a.rankNo - b.rankNo)
}
