import { computed, onScopeDispose, ref } from 'vue'
import { onBackPress } from '@/core'

export type Search = ReturnType<typeof useKeyword>

/**
 * A search in the page's title bar. 'typed' searches with each letter, for lists on the phone. 'sent' waits for the
 * button or the search key. `rest` delays a typed search until the user has typed nothing for so many milliseconds,
 * for searches that send requests. The back button closes the search. On a page that opens with the search field
 * (`open`), the back button leaves the page.
 *
 *     const search = useKeyword('sent')      key: () => shift.params && { ...shift.params, keyword: search.keyword }
 *     const search = useKeyword('typed')     people.filter(person => search.finds(person.name, person.workCode))
 */
export function useKeyword(when: 'typed' | 'sent', { rest = 0, open: isFirst = false } = {}) {
  const isOpen = ref(isFirst)
  const text = ref('')
  const sent = ref('')
  const keyword = computed(() => (when === 'typed' && !rest ? text : sent).value.trim() || undefined)

  let waiting: ReturnType<typeof setTimeout> | undefined
  onScopeDispose(() => clearTimeout(waiting))

  function send() {
    clearTimeout(waiting)
    sent.value = text.value
  }

  function close() {
    isOpen.value = isFirst = false
    text.value = ''
    send()
  }

  onBackPress(() => {
    if (!isOpen.value || isFirst) return false
    close()
    return true
  })

  return {
    get isOpen() { return isOpen.value },
    /** Whether the search starts with its button instead of following the typing. */
    isSent: when === 'sent',
    get text() { return text.value },
    /** The text to search for; undefined without a search. */
    get keyword() { return keyword.value },
    open: () => { isOpen.value = true },
    close,
    type(typed: string) {
      text.value = typed
      clearTimeout(waiting)
      if (!typed) send() // An empty field ends the search.
      else if (rest) waiting = setTimeout(send, rest)
    },
    search: send,
    /** Whether one of the texts contains the keyword. Also true without a keyword. */
    finds: (...texts: readonly (string | number | null | undefined)[]) => {
      const wanted = keyword.value?.toLowerCase()
      return !wanted || texts.some(text => String(text ?? '').toLowerCase().includes(wanted))
    },
  }
}
