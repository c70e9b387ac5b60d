/*
 * Builds one router from a table of method and path patterns and checks which endpoint and
 * parameters it finds for a request, and that it refuses patterns it can't tell apart.
 */
import { expect, it } from 'vitest'
import { createRouter, endpoints } from '../endpoints'

const find = createRouter(endpoints({
  'GET tasks/{id}': () => 'one',
  'GET tasks/list': () => 'list',
  'POST tasks/{id}': () => 'change',
  'GET tasks/{id}/files/{file}': () => 'file',
  'GET tasks/{kind}/files/latest': () => 'latest file',
  'GET work/{job}/machines': () => 'machines',
}))

// Where two patterns fit, as for tasks/7/files/latest, a fixed word wins over a parameter. An
// encoded slash doesn't split the path, an empty segment is a value, and a trailing slash is one
// segment too many.
it.each([
  ['GET', 'tasks/list', 'list', {}],
  ['GET', 'tasks/7', 'one', { id: '7' }],
  ['GET', 'tasks/%E6%8A%A5%2F1', 'one', { id: '报/1' }],
  ['POST', 'tasks/list', 'change', { id: 'list' }],
  ['GET', 'tasks/list/files/3', 'file', { id: 'list', file: '3' }],
  ['GET', 'tasks/7/files/latest', 'latest file', { kind: '7' }],
  ['GET', 'work//machines', 'machines', { job: '' }],
  ['GET', 'tasks', undefined, undefined],
  ['GET', 'tasks/7/', undefined, undefined],
  ['DELETE', 'tasks/7', undefined, undefined],
])('%s %s is answered by %s', (method, path, answer, params) => {
  const found = find(method, path)
  expect(found?.endpoint.answer({} as never)).toBe(answer)
  expect(found?.params).toEqual(params)
})

// Parameter names don't tell paths apart: both of these become tasks/{}.
it('two endpoints for one path are refused', () => {
  expect(() => createRouter(endpoints({ 'GET tasks/{id}': () => 1, 'GET tasks/{taskId}': () => 2 }))).toThrow('tasks/{}')
})
