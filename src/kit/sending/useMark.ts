import { computed, shallowRef } from 'vue'
import { showError, type Failure } from '@/core'
import { showToast } from '@/platform'
import { noteChange } from '../data/changes'
import { deliver } from './deliver'

/** A like or a favourite on a record: whether the user has set it, and how many have. */
export interface Mark {
  isSet: boolean
  count: number
}

interface Delivery {
  send: (isSet: boolean) => Promise<unknown>
  /** Whether it stands so at the back end, when no answer has come. */
  arrived?: (isSet: boolean) => Promise<unknown>
  /** Told once it stands so: "收藏成功". */
  success?: (isSet: boolean) => string
}

/**
 * Turns at the tap, and back with the reason when it is refused. Of quick taps the last one counts. Once it has arrived it
 * stands in the record, and so with all who share it.
 *
 *     const like = useMark(() => post.like, { send: isSet => likePost(post.id, isSet) })
 * :aria-pressed="like.isSet" @click="like.toggle()"
 */
export function useMark(mark: () => Mark, { send, arrived, success }: Delivery) {
  /** Until the record says so too. */
  const wanted = shallowRef<boolean>()
  const shown = computed((): Mark => {
    const { isSet, count } = mark()
    if (wanted.value === undefined || wanted.value === isSet) return { isSet, count }
    return { isSet: wanted.value, count: Math.max(0, count + (wanted.value ? 1 : -1)) }
  })

  async function deliverAll() {
    while (wanted.value !== undefined && wanted.value !== mark().isSet) {
      const isSet = wanted.value
      await deliver(() => send(isSet), arrived && (() => arrived(isSet)))
      const known = mark()
      if (known.isSet !== isSet) Object.assign(known, { isSet, count: Math.max(0, known.count + (isSet ? 1 : -1)) })
    }
  }

  let busy = false
  async function toggle() {
    wanted.value = !shown.value.isSet
    if (busy) return
    busy = true
    await deliverAll().then(() => { if (success) showToast(success(mark().isSet)) }, (error: Failure) => {
      showError(error)
      if (!error.$isNetworkUnavailable) noteChange() // the record may be gone
    })
    wanted.value = undefined
    busy = false
  }

  return {
    get isSet() { return shown.value.isSet },
    get count() { return shown.value.count },
    toggle,
  }
}
