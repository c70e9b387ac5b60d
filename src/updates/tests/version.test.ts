/*
 * Checks how version names are ordered and which releases count as packages.
 */
import { expect, test } from 'vitest'
import { compareVersions, isPackage } from '../version'

test.each([
  ['v2.3', '2.3.0', 0],
  ['2.10.0', '2.9.9', 1],
  ['2.3', '2.3.1', -1],
  ['2.x.1', '2.0.1', 0],
])('the version %s is compared with %s', (a, b, sign) => {
  // The result is the first differing part's difference, which can exceed 1, so only its sign is
  // compared.
  expect(Math.sign(compareVersions(a, b))).toBe(sign)
})

// A known `packageType` outweighs the file name, and case doesn't matter.
test.each([
  [{ packageType: 'APK', fileName: 'app.wgt' }, false],
  [{ packageType: 'WGT' }, true],
  [{ fileName: 'Update.WGT' }, true],
  [{ packageType: 'other', fileUrl: 'https://mill/app.apk' }, false],
])('the release %j replaces only the files of the app: %s', (version, expected) => {
  expect(isPackage(version)).toBe(expected)
})
