import { expect, test } from 'vitest'
import { findKeys } from './used-texts'

test('texts stay that a source names, whole or with gaps', () => {
  const isUsed = findKeys([
    't(\'common.save\') || t(`process.${code}`) || t(`care.${span}Stats.${span === \'day\' ? \'today\' : \'month\'}Title`)',
    't(`rooms.${of ? `${of}Free` : "full"}`)',
    '<h1 :title="t(\'retry\')">{{ t("qu-xiao") }}</h1>',
  ])
  const keys = [
    'common.save', 'common.saved', 'save', 'process.WP_Carding', 'process.list.title', 'care.dayStats.todayTitle',
    'care.dayStats.today', 'rooms.bedsFree', 'retry', 'qu-xiao',
  ]
  expect(keys.filter(isUsed)).toEqual([
    'common.save',
    'process.WP_Carding',
    'care.dayStats.todayTitle',
    'rooms.bedsFree',
    'retry',
    'qu-xiao',
  ])
})
