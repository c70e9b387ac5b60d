import type { World } from '../../world'
import type { Person } from '../people/people'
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

/** Tells the rank of a value among some, 1 for the highest. Equals share one, and the next follows without a gap. */
function rankAmong(values: readonly number[]) {
  const ranks = [...new Set(values)].sort((a, b) => b - a)
  return (value: number) => ranks.indexOf(value) + 1
}

/** Whoever has nothing to show has no rank. */
export function rankBy(figure: 'grabbed' | 'finished' | 'finishRate', all: readonly WorkerFigures[]) {
  const rankOf = rankAmong(all.map(worker => worker[figure]))
  return (one: WorkerFigures) => one[figure] && rankOf(one[figure])
}

/** People by a total, the highest first. */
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
