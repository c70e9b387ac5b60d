/*
 * Sends malformed queries, paths and bodies to the endpoints and checks that they are answered
 * without an internal failure. Each value is put into every parameter at once, and the world
 * collects the faults of all requests, which are looked at in the end. A separate test makes sure
 * that a letter with a bad title is refused before it can disturb the search.
 */
import { expect, it } from 'vitest'
import { allEndpoints, answer } from '../answer'
import { phoneOf } from '../phone'
import { personBy } from '../world/people/people'
import { issueTokens } from '../world/session/tokens'
import { createWorld } from '../world'

/**
 * All of these are sent with every request, whether the endpoint reads them or not.
 */
const names = [
  'yearMonth', 'planStartTime', 'planStartTimeX', 'planEndTimeX', 'workStartTime', 'planTime', 'factoryCode',
  'workCode', 'id', 'current', 'size', 'processType',
]
/**
 * Values of the wrong type: a number in place of a list or a text, and lists that hold null.
 */
const strange = { taskIds: 5, moduleList: [null], detail: [null], status: 'x', machineId: '10020101-Spinning-005', faultDescription: 7 }
const bodies = [
  undefined,
  [],
  [null],
  strange,
  { grant_type: 'password', username: 'xsdcg' },
  { grant_type: 'mobile' },
  { grant_type: 'refresh_token' },
]

it.each(['xswxg', 'yqz'])('every request of %s gets a response, and none crashes an endpoint', async username => {
  const world = createWorld({ start: '2025-06-18 14:20:00' })
  const headers = { authorization: `Bearer ${issueTokens(world, personBy(world, 'username', username)!).access_token}` }
  // One token serves the whole loop, so logging out is left out.
  for (const { method, path } of allEndpoints.filter(({ path }) => !path.endsWith('logout')))
    for (const value of ['', '-1', '9'.repeat(9), '%', '2025-13-45'])
      for (const body of method === 'GET' ? [undefined] : bodies) {
        const query = new URLSearchParams(names.map(name => [name, value]))
        // Encoding turns '%' into '%25', so the path itself stays valid and the odd value reaches
        // the endpoint.
        const { content } = await answer(world, { method, path: path.replace(/\{\w+\}/g, encodeURIComponent(value)), query, headers, body })
        // JSON writes a number that is NaN as null, so this finds NaN that has become part of a
        // text, such as a badly computed date.
        expect(JSON.stringify(content), path).not.toContain('NaN')
      }
  expect(world.faults.filter(fault => fault.includes('broke'))).toEqual([])
})

it.each([{}, 7, ['title']])('%j is refused as the title of a letter, since it would break the search for everybody', async title => {
  const { get, post } = phoneOf(createWorld(), 'xswxg')
  await expect(post('admin/chairmanMail', { title, info: '食堂', isPublic: 1 })).rejects.toThrow('请求参数无效')
  // The search has to work after the refusal, which shows that nothing of the letter was stored
  // that breaks it.
  await get('admin/chairmanMail/page', { keyWord: '食堂' })
})
