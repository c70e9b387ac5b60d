/*
 * Checks which pairs in a link's query survive parsing, and in what form.
 */
import { expect, it } from 'vitest'
import { fromAddress } from '../address'

// `100%` can't be decoded, so it stays unchanged; `process=__proto__` is dropped for its value
// alone.
it.each([
  ['/mod/task/list?status=1&name=%E7%8E%8B', { status: '1', name: '王' }],
  ['mod/task/list?name=100%', { name: '100%' }],
  ['mod/task/list?machineNos=2,7&allMachineNos=null&processType=undefined', { machineNos: '2,7' }],
  ['mod/task/list?__proto__=1&process=__proto__&status=1', { status: '1' }],
])('the address %s has the query %o', (address, query) => {
  expect(fromAddress(address).query).toEqual(query)
})
