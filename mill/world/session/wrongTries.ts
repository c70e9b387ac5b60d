import { MINUTE } from '../../clock'
import { defineEntity, type World } from '../../world'

const mostTries = 5
const lockTime = 30 * MINUTE

/** Wrong passwords, keyed by the id of the user, and wrong SMS codes, keyed by the phone number. */
const wrongTries = defineEntity(() => new Map<string, { times: number, last: Date }>())

/** The number of wrong tries. It starts again half an hour after the last one. */
function countTries(world: World, key: string) {
  const wrong = wrongTries(world).get(key)
  return wrong && world.now().getTime() - wrong.last.getTime() < lockTime ? wrong.times : 0
}

export const isLocked = (world: World, key: string) => countTries(world, key) >= mostTries

export const addWrongTry = (world: World, key: string) =>
  void wrongTries(world).set(key, { times: countTries(world, key) + 1, last: world.now() })

export const forgetWrongTries = (world: World, key: string) => void wrongTries(world).delete(key)
