/*
 * Checks that fitsRules refuses digits alone, letters alone and a six-character mix, but accepts
 * nine mixed characters.
 */
import { expect, it } from 'vitest'
import { fitsRules } from '../parts/newPassword'

it.each([['spindle12', true], ['12345678', false], ['spindles', false], ['spin12', false]])('the password %s is valid: %s', (password, can) => {
  expect(fitsRules(password)).toBe(can)
})
