/*
 * Checks that `chooseBackEnd` drops the slash at the end of the phone shell's address.
 */
import { expect, test, vi } from 'vitest'
import { apiBaseUrl, chooseBackEnd } from '../settings'

vi.mock('@/platform', async importActual => ({
  ...await importActual<object>(),
  // Without launch parameters or a stored override, `chooseBackEnd` asks the shell.
  launchParams: () => ({}),
  backEndOfShell: async () => ({ apiBaseUrl: 'https://mes.example.com/' }),
}))

test('requests can add their path to the address of the back end, however the phone shell writes it', async () => {
  await chooseBackEnd()
  expect(apiBaseUrl).toBe('https://mes.example.com')
})
