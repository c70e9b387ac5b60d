import { expect, it } from 'vitest'
import { cellText, type Column } from '../table/column'
import { layOut } from '../table/widths'

interface Row { name?: string | null, count?: number | null }

it.each<[string, Partial<Column<Row>>, Row, string]>([
  ['0 is a figure', { key: 'count' }, { count: 0 }, '0'],
  ['a missing one is not 0', { key: 'count' }, { count: null }, '--'],
  ['an empty text is missing', { key: 'name' }, { name: '' }, '--'],
  ['badges alone need no dashes', { key: 'state', badge: () => undefined }, {}, ''],
  ['a column may say it in its own way', { key: 'count', format: row => `${row.count}天前` }, { count: 0 }, '0天前'],
])('%s', (_, column, row, text) => {
  expect(cellText({ key: '', title: '', ...column }, row)).toBe(text)
})

it('gives sentences the room that figures leave', () => {
  const columns: Column<Row>[] = [{ key: 'count', title: '当班断头' }, { key: 'name', title: '故障描述' }]
  const { tracks, prose } = layOut(columns, [{ count: 12, name: '右侧12号锭子不转，锭带脱落' }])
  expect(tracks).toBe('minmax(2.80em, 2.80fr) minmax(7.30em, 10.80fr)')
  expect([...prose]).toEqual(['name'])
})

it('lays out a head before there are rows', () => {
  expect(layOut([{ key: 'count', title: '机台' }], []).width).toBe('2.80em')
})
