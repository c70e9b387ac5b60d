import { computed, shallowRef } from 'vue'
import { showError, type Failure } from '@/core'
import { showToast } from '@/platform'
import { noteChange } from '../data/changes'
import { deliver } from './deliver'

/** A like or favourite: whether the user has set it, and the number of users who have. */
export interface Mark {
  isSet: boolean
  count: number
}

interface Delivery {
  send: (isSet: boolean) => Promise<unknown>
  /** Asks the back end whether the change has arrived, after a request without a response. */
  arrived?: (isSet: boolean) => Promise<unknown>
  /** The message after the change, such as "收藏成功" (added to favourites). */
  success?: (isSet: boolean) => string
}

/**
 * A like or favourite that changes at once with the user's tap and changes back if the request fails. After several
 * quick taps, only the last state is sent. It is then written into the record, so that other components show it, too.
 *
 *     const like = useMark(() => post.like, { send: isSet => likePost(post.id, isSet) })
 *     :aria-pressed="like.isSet" @click="like.toggle()"
 */
export function useMark(mark: () => Mark, { send, arrived, success }: Delivery) {
  /** The state that the user has chosen last; undefined once the record has it. */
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
      if (!error.$isNetworkUnavailable) noteChange() // The record may have been deleted, so the page reloads its data.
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
