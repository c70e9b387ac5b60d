/*
 * Compares masked copies with what a log may show: `maskSecrets` goes by field names at any depth,
 * and `maskBody` adds a stricter rule for plain text.
 */
import { expect, test } from 'vitest'
import { maskBody, maskSecrets } from '../maskSecrets'

const hidden = '[Masked]'

// "zel-session-state" matches by its name, so its whole content is replaced without being
// searched. A `code` of 0 stays because only texts count as codes. Forms come back as plain
// objects.
test.each([
  [
    'fields by name at any depth',
    { user: { Password: 'a', name: 'li' }, list: [{ refresh_token: 'b' }] },
    { user: { Password: hidden, name: 'li' }, list: [{ refresh_token: hidden }] },
  ],
  ['whole records', { 'zel-session-state': { info: { phone: '138' } } }, { 'zel-session-state': hidden }],
  [
    'codes, but not those of replies',
    { code: '1234', smsCode: '5', roleCode: 'X', reply: { code: 0 } },
    { code: hidden, smsCode: hidden, roleCode: 'X', reply: { code: 0 } },
  ],
  ['codes of doors', { lockKeyId: '7', lockKey: '4711' }, { lockKeyId: '7', lockKey: hidden }],
  ['nothing in an empty value', { token: null, secret: '' }, { token: null, secret: '' }],
  ['addresses', 'https://mill/api/x?token=abc&id=3', `https://mill/api/x?token=${hidden}&id=3`],
  ['JSON within texts', '{"msg":"no","cookie":"a=1"}', `{"msg":"no","cookie":"${hidden}"}`],
  ['tokens in sentences', 'refused Bearer abc.def today', `refused Bearer ${hidden} today`],
  ['forms', new URLSearchParams({ username: 'li', password: 'a' }), { username: 'li', password: hidden }],
])('the log masks %s', (_, value, shown) => {
  expect(maskSecrets(value)).toEqual(shown)
})

// The quoted text begins with neither a brace nor a bracket, so it is masked whole like the bare
// one, without being parsed.
test.each([
  ['a bare text', 'li.1750227600000.Zx9', hidden],
  ['the same text as JSON', '"li.1750227600000.Zx9"', hidden],
  ['a record as JSON', '{"taskId":"7","token":"a"}', `{"taskId":"7","token":"${hidden}"}`],
  ['no body', undefined, undefined],
])('of %s in a request, the log shows only fields with harmless names', (_, body, shown) => {
  expect(maskBody(body)).toEqual(shown)
})
