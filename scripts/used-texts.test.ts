import { expect, test } from 'vitest'
import { findKeys } from './used-texts'

test('texts stay that a source names, whole or by how they begin', () => {
  const isUsed = findKeys([
    `t('common.save') || t(\`process.\${code}\`)`,
    `<h1 :title="t('retry')">{{ t("qu-xiao") }}</h1>`,
  ])
  const keys = ['common.save', 'common.saved', 'save', 'process.WP_Carding', 'processes', 'retry', 'qu-xiao']
  expect(keys.filter(isUsed)).toEqual(['common.save', 'process.WP_Carding', 'retry', 'qu-xiao'])
})
