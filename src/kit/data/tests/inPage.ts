import { effectScope, shallowRef, type EffectScope } from 'vue'
import { vi } from 'vitest'

/** A fake for the page around the tested code. The test can show, cover, scroll and close it. */
export const page = { shown: shallowRef(true), inView: shallowRef(true) }

/** The time in tests that use `platform`. */
export const time = shallowRef(new Date())

/** A fake for the phone around the tested code. */
export const platform = {
  now: () => time.value,
  currentTime: () => time.value,
  online: shallowRef(true),
  answered: shallowRef(true),
  inFront: shallowRef(true),
  storage: {},
}

/** Runs `setup` as a page would. Stopping the returned scope closes the page. */
export function inPage<T>(setup: () => T): [T, EffectScope] {
  const scope = effectScope()
  return [scope.run(setup)!, scope]
}

/** A back end that answers when the test says so, in any order. */
export function slowBackEnd<T, Asked extends unknown[]>() {
  const asked: { by: Asked, answer: (data: T) => void, fail: (error: Error) => void }[] = []
  const load = vi.fn((...by: Asked) => new Promise<T>((answer, fail) => asked.push({ by, answer, fail })))
  return { load, asked }
}

export const settled = () => new Promise(resolve => setTimeout(resolve))
