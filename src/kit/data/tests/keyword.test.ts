import { describe, expect, it, vi } from 'vitest'
import { useKeyword } from '../useKeyword'

const phone = vi.hoisted(() => ({ pressBack: (): boolean => false }))
vi.mock('@/core', () => ({ onBackPress: (handle: () => boolean) => { phone.pressBack = handle } }))

describe('a keyword', () => {
  it.each([['typed', 'ab12'], ['sent', undefined]] as const)('when %s, is %s while somebody types', (when, expected) => {
    const search = useKeyword(when)
    search.open()
    search.type(' ab12 ')
    expect(search.keyword).toBe(expected)
    search.search()
    expect([search.keyword, search.finds('x', 'XAB123'), search.finds('12', null)]).toEqual(['ab12', true, false])
  })

  it('may follow once the typing rests, or at once when it is asked to', () => {
    vi.useFakeTimers()
    const search = useKeyword('typed', { rest: 300 })
    const after = (ms: number) => { vi.advanceTimersByTime(ms); return search.keyword }
    search.type('1')
    expect(after(200)).toBe(undefined)
    search.type('12')
    expect([after(200), after(100)]).toEqual([undefined, '12'])
    search.type('123')
    search.search()
    expect(search.keyword).toBe('123')
    search.type('')
    expect(search.keyword).toBe(undefined)
    vi.useRealTimers()
  })

  it('goes with the back button, which leaves the page only without a search', () => {
    const search = useKeyword('typed')
    search.open()
    search.type('12')
    expect([phone.pressBack(), search.isOpen, search.keyword, search.finds('7'), phone.pressBack()]).toEqual([
      true,
      false,
      undefined,
      true,
      false,
    ])
  })

  it('leaves with a page that begins with it, until it was closed', () => {
    const search = useKeyword('typed', { open: true })
    expect([search.isOpen, phone.pressBack()]).toEqual([true, false])
    search.close()
    search.open()
    expect([phone.pressBack(), search.isOpen]).toEqual([true, false])
  })
})
