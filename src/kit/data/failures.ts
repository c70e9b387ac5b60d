import { computed, inject, onScopeDispose, provide, shallowReactive, type InjectionKey } from 'vue'

type Reason = () => string | undefined

/** A component whose request can fail, with the reason of the failure. */
interface Teller {
  reason: Reason
  isHidden: () => boolean
}

const tellersKey: InjectionKey<Teller[]> = Symbol('tellers')
const hiddenKey: InjectionKey<() => boolean> = Symbol('hidden')

/** Tells a failure only once in this component and its content, even if several requests failed for the same reason. */
export const joinFailures = () => provide(tellersKey, shallowReactive([]))

/** Says when the content of this component is hidden. Its failures are then told by another component. */
export function provideHidden(isHidden: () => boolean) {
  const isOuterHidden = inject(hiddenKey, () => false, false)
  provide(hiddenKey, () => isOuterHidden() || isHidden())
}

/**
 * Whether a component has to tell why its request failed. It doesn't if a visible one before it already tells the same
 * reason, since a retry repeats all failed requests.
 */
export function useFailure(reason: Reason) {
  const tellers = inject(tellersKey, () => [], true)
  const own: Teller = { reason, isHidden: inject(hiddenKey, () => false, false) }
  tellers.push(own)
  onScopeDispose(() => tellers.splice(tellers.indexOf(own), 1))
  return computed(() => {
    const told = reason()
    return told !== undefined && tellers.find(other => !other.isHidden() && other.reason() === told) === own
  })
}
