import { computed, inject, onScopeDispose, provide, shallowReactive, type InjectionKey } from 'vue'

type Reason = () => string | undefined

const reasonsKey: InjectionKey<Reason[]> = Symbol('reasons')

/** Tells a failure only once in this component and its content, even if several requests failed for the same reason. */
export const joinFailures = () => provide(reasonsKey, shallowReactive([]))

/**
 * Whether a component has to tell why its request failed. It doesn't if another one before it already tells the same
 * reason, since a retry repeats all failed requests.
 */
export function useFailure(reason: Reason) {
  const reasons = inject(reasonsKey, () => [], true)
  reasons.push(reason)
  onScopeDispose(() => reasons.splice(reasons.indexOf(reason), 1))
  return computed(() => {
    const own = reason()
    return own !== undefined && reasons.find(other => other() === own) === reason
  })
}
