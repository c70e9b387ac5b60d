import type { World } from '../../world'
import type { Person } from '../people'
import { share } from './counts'
import { matesOf, tradeOf } from './scope'
import type { Task } from './task'

/** What each of a repairer's mates and he himself have done of some tasks, the busiest first. */
export function workersOf(world: World, repairer: Person, tasks: readonly Task[]) {
  const trade = tradeOf(repairer) ?? 'mechanic'
  return matesOf(world, repairer).map(worker => {
    const own = tasks.filter(task => task[trade]?.worker === worker && task[trade].status !== 0)
    const finished = own.filter(task => task.done && task[trade]!.completed)
    return { worker, grabbed: own.length, finished: finished.length, finishRate: share(finished.length, own.length) }
  })
}

type WorkerFigures = ReturnType<typeof workersOf>[number]

/** Equals share a rank, and the next one follows without a gap. Whoever has nothing to show has none. */
export function rankBy(figure: 'grabbed' | 'finished' | 'finishRate', all: readonly WorkerFigures[]) {
  const values = [...new Set(all.map(worker => worker[figure]))].filter(value => value > 0).sort((a, b) => b - a)
  return (one: WorkerFigures) => values.indexOf(one[figure]) + 1
}
