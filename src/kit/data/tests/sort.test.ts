/*
 * Checks the two halves of table sorting apart: first the column and direction that a series of
 * taps leads to, then the row order that `sortRows` makes of a column and a direction. Rows get
 * one-letter ids by their place, so that a whole order can be compared as a short string.
 */
import { describe, expect, it } from 'vitest'
import { sortRows, type SortColumn } from '../sortRows'
import { useTableSort, type Taps } from '../useTableSort'

describe('the sort order of a table', () => {
  const order = 'number'

  it.each<[Taps, string]>([
    ['upDownOff', 'asc desc null asc'],
    ['downUpOff', 'desc asc null desc'],
    ['upDown', 'asc desc asc desc'],
    ['downUp', 'desc asc desc asc'],
  ])('in the mode %s goes %s', (taps, expected) => {
    const sort = useTableSort({ order, taps })
    // Taps first and then reads the direction, once per expected word. The template turns null
    // into the text 'null', and the fourth tap shows that the cycle starts over.
    const directions = expected.split(' ').map(() => (sort.tap('breaks'), `${sort.direction}`))
    expect(directions.join(' ')).toBe(expected)
    expect(sort.column).toBe('breaks')
    // Another column starts with the first direction of the mode, wherever the previous column
    // stood in its cycle.
    sort.tap('number')
    expect(sort).toMatchObject({ column: 'number', direction: expected.split(' ')[0] })
  })

  it('in the mode upDownFirst returns to the initial order', () => {
    const sort = useTableSort({ order, taps: 'upDownFirst' })
    // The third tap gives up the tapped column for the initial one, where other modes would set
    // null.
    const seen = [1, 2, 3].map(() => (sort.tap('breaks'), `${sort.column} ${sort.direction}`))
    expect(seen).toEqual(['breaks asc', 'breaks desc', 'number asc'])
  })

  it('in the mode upDownOffAgain returns to the newest first', () => {
    const sort = useTableSort({ order: 'time desc', taps: 'upDownOffAgain' })
    // The initial column comes back with its own direction, desc, while 'breaks' starts with asc.
    // Further taps on it give null, then asc.
    const seen = ['breaks', 'time', 'time', 'time'].map(column => (sort.tap(column), `${sort.column} ${sort.direction}`))
    expect(seen).toEqual(['breaks asc', 'time desc', 'time null', 'time asc'])
  })

  it('continues from the initial order', () => {
    const sort = useTableSort({ order: 'breaks desc' })
    sort.tap('breaks')
    expect(sort.direction).toBeNull()
  })
})

describe('sorted rows', () => {
  interface Frame {
    id: string
    machine?: string
    breaks?: number | string | null
    left?: number
    right?: number
    name?: string
    at?: string
  }
  const columns: SortColumn<Frame>[] = [
    { key: 'machine', sort: 'machine' },
    { key: 'breaks', sort: true },
    { key: 'sides', value: ({ left = 0, right = 0 }) => left + right, sort: true },
    { key: 'name', sort: true },
    { key: 'at', sort: true },
    { key: 'odd', sort: (a, b) => a.id.localeCompare(b.id) },
    { key: 'id' },
    { key: 'startTime', sort: 'server' },
  ]
  // There are letters for six rows; a seventh would get no id.
  const frames = (values: Partial<Frame>[]): Frame[] => values.map((value, place) => ({ id: 'abcdef'[place]!, ...value }))

  // Each case ends with the ascending and the descending order. Among the figures, c and d both
  // count as 0 and keep their given order either way, so 'abcde' isn't simply 'ecdba' reversed.
  it.each<[string, string, Partial<Frame>[], string, string]>([
    ['machine numbers as people sort them', 'machine', [{ machine: '10' }, { machine: '2' }, { machine: '2A' }], 'bca', 'acb'],
    [
      'figures, also as text, with missing ones as 0',
      'breaks',
      [{ breaks: '10' }, { breaks: 9 }, { breaks: null }, {}, { breaks: -1 }],
      'ecdba',
      'abcde',
    ],
    ['a figure computed from the row', 'sides', [{ left: 1, right: 5 }, { left: 4, right: 1 }, { left: 5 }], 'bca', 'abc'],
    ['texts', 'name', [{ name: '3号抓棉机' }, { name: '12号抓棉机' }, { name: '' }], 'cab', 'bac'],
    ['times, with missing ones first', 'at', [{ at: '2024-05-03 09:30:00' }, { at: '2024-05-02 22:00:00' }, {}], 'cba', 'abc'],
    ['by their own rule', 'odd', [{}, {}, {}], 'abc', 'cba'],
    ['nothing without a rule', 'id', [{}, {}, {}], 'abc', 'abc'],
    ['nothing if the back end sorts the column', 'startTime', [{}, {}, {}], 'abc', 'abc'],
  ])('compare %s', (_, column, values, up, down) => {
    const rows = frames(values)
    const ids = (direction: 'asc' | 'desc' | null) => sortRows(rows, columns, { column, direction }).map(row => row.id).join('')
    expect([ids('asc'), ids('desc'), ids(null)]).toEqual([up, down, rows.map(row => row.id).join('')])
  })

  it('can have those without a value last in both directions', () => {
    const rows = frames([{ breaks: null }, { breaks: 4 }, {}, { breaks: 0 }, { breaks: '' }])
    const ids = (direction: 'asc' | 'desc') => sortRows(rows, columns, { column: 'breaks', direction }, true).map(row => row.id).join('')
    // A 0 is a value: d (0) and b (4) change places, while a (null), c (missing) and e (empty
    // text) follow in their given order.
    expect([ids('asc'), ids('desc')]).toEqual(['dbace', 'bdace'])
  })
})
