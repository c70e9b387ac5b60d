/*
 * Checks which downloads without a digest end up on the phone. The mocked platform answers with
 * the same three bytes in each case, so only the final address and the announced size vary. The
 * number of `phone.write` calls then tells whether the package was stored.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { download } from '../download'

const phone = vi.hoisted(() => ({ sentFrom: '', write: vi.fn() }))

vi.mock('@/platform', async importActual => ({
  ...await importActual<object>(),
  downloadFile: async () => ({ content: new Blob(['app']), sentFrom: phone.sentFrom }),
  files: { write: phone.write },
}))
vi.stubGlobal('document', { baseURI: 'https://mill.example/' })

beforeEach(() => {
  vi.spyOn(console, 'warn').mockReturnValue()
  phone.write.mockReset().mockResolvedValue(undefined)
})

test.each([
  ['redirected within the back end', true, 'https://mill.example/files/2', '3'],
  ['redirected to another host', false, 'https://other.example/app.wgt', '3'],
  ['redirected to plain http', false, 'http://mill.example/app.wgt', '3'],
  ['shorter than the back end says', false, 'https://mill.example/app.wgt', '4'],
])('a package without a digest that is %s is stored: %s', async (_, isStored, sentFrom, fileSize) => {
  phone.sentFrom = sentFrom
  const version = { versionName: '2.0', packageType: 'wgt', fileUrl: 'app.wgt', fileSize }
  // A rejection is swallowed here, because the number of writes alone decides the case: 1 for
  // true, 0 for false.
  await download(version, { onPercent() {}, signal: new AbortController().signal }).catch(() => {})
  expect(phone.write).toHaveBeenCalledTimes(Number(isStored))
})
