/*
 * Checks when typed text becomes the keyword that filters a list, and how the search and the back
 * button share control. The mocked onBackPress keeps the latest handler in `phone`, so a test can
 * press the button and read the handler's answer.
 */
import { describe, expect, it, vi } from 'vitest'
import { useKeyword } from '../useKeyword'

/**
 * vi.mock is moved above the imports, so the object that its factory uses has to be hoisted too.
 */
const phone = vi.hoisted(() => ({ pressBack: (): boolean => false }))
vi.mock('@/core', () => ({ onBackPress: (handle: () => boolean) => { phone.pressBack = handle } }))

describe('a search text', () => {
  it.each([['typed', 'ab12'], ['sent', undefined]] as const)('in the mode "%s" is %s while the user types', (when, expected) => {
    const search = useKeyword(when)
    search.open()
    search.type(' ab12 ')
    expect(search.keyword).toBe(expected)
    search.search()
    // Matching ignores case, and a null field matches nothing.
    expect([search.keyword, search.finds('x', 'XAB123'), search.finds('12', null)]).toEqual(['ab12', true, false])
  })

  it('is applied once the user stops typing, or at once on demand', () => {
    vi.useFakeTimers()
    const search = useKeyword('typed', { rest: 300 })
    const after = (ms: number) => { vi.advanceTimersByTime(ms); return search.keyword }
    search.type('1')
    expect(after(200)).toBe(undefined)
    search.type('12')
    // Typing "12" restarts the rest of 300 ms: 400 ms after the first key there is still no
    // keyword, 100 ms later there is.
    expect([after(200), after(100)]).toEqual([undefined, '12'])
    search.type('123')
    search.search()
    expect(search.keyword).toBe('123')
    search.type('')
    expect(search.keyword).toBe(undefined)
    vi.useRealTimers()
  })

  it('is cleared by the back button, which leaves the page only without a search', () => {
    const search = useKeyword('typed')
    search.open()
    search.type('12')
    // The entries run in order: the first press uses up the event with true, the second returns
    // false and lets the page close.
    expect([phone.pressBack(), search.isOpen, search.keyword, search.finds('7'), phone.pressBack()]).toEqual([
      true,
      false,
      undefined,
      true,
      false,
    ])
  })

  it('opened with the page closes with it, unless it was cleared', () => {
    const search = useKeyword('typed', { open: true })
    expect([search.isOpen, phone.pressBack()]).toEqual([true, false])
    search.close()
    search.open()
    expect([phone.pressBack(), search.isOpen]).toEqual([true, false])
  })
})
