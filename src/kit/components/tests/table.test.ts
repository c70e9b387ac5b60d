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

it('shows eight columns of figures side by side on a small phone', () => {
  const columns: Column<Row>[] = ['机台', '实时断头', '当班断头', '启动断头', '空锭', '落后锭', '弱捻锭', '上次揩车'].map((title, place) => ({
    key: title, title, format: () => ['120', '13 / 12', '149', '7', '10', '2', '3', '13天前'][place]!,
  }))
  const [screen, font] = [360 - 24, 12.48]
  expect(parseFloat(layOut(columns, [{}]).width) * font).toBeLessThan(screen)
})

it('gives sentences the room that figures leave', () => {
  const columns: Column<Row>[] = [{ key: 'count', title: '数量' }, { key: 'name', title: '故障描述' }]
  const { tracks, prose } = layOut(columns, [{ count: 12, name: '右侧12号锭子不转，锭带脱落' }])
  const [figures, sentences] = [...tracks.matchAll(/([\d.]+)fr/g)].map(([, share]) => Number(share))
  expect(sentences! / figures!).toBeGreaterThan(3)
  expect([...prose]).toEqual(['name'])
})
