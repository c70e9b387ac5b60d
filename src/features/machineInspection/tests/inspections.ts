/*
 * Finds the inspections of a user's factory and department for the current working day, and puts
 * one of them into the started state for tests.
 */
import { inspectionsOf, keep } from '@mill/world/inspections/store'
import { personBy } from '@mill/world/people/people'
import { dayOfWork } from '@mill/world/wipings/store'
import type { World } from '@mill/world'

export const today = (world: World) => dayOfWork(world, world.now())

export function inspectionsFor(world: World, username: string) {
  const person = personBy(world, 'username', username)!
  return inspectionsOf(world, person.factory, person.post.department, today(world))
}

/** Starts an inspection for the user `username` and returns the query of its page. */
export function startInspection(world: World, username = 'xswxg') {
  const all = inspectionsFor(world, username)
  // Skipping started inspections lets repeated calls start different ones. If none is left, the
  // first is started anew, so its end and results are cleared.
  const next = all.find(({ started }) => !started) ?? all[0]!
  keep(world, {
    ...next,
    started: world.now(),
    ended: undefined,
    worker: personBy(world, 'username', username),
    items: next.items.map(item => ({ ...item, checkResult: null })),
  })
  return { id: next.id, processName: next.machine.process.code }
}
