/*
 * Checks the two searches that decide which texts stay in a build, using short sources written as
 * strings. `findKeys` has to recognise keys in quotes and in templates, and `withImports` has to
 * follow imports without entering pages.
 */
import { expect, test } from 'vitest'
import { findKeys, withImports } from './used-texts'

// A gap matches no dot, so `process.${code}` keeps `process.WP_Carding` but not
// `process.list.title`. The template for `care` also needs `Title` at the end, which drops
// `care.dayStats.today`. The one for `rooms` has a template in its gap, so whatever follows
// `rooms.` matches.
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

test('a home needs what its cards import at once or later, but no pages', () => {
  const sources = Object.entries({
    'src/features/repair/home.ts': 'defineHomeSections({ HomeRepairList: () => import(\'./cards/Repairs.vue\') })',
    'src/features/repair/cards/Repairs.vue': 'import { Card } from \'@/kit\'\nimport { columns } from \'../columns\'',
    'src/features/repair/columns.ts': 'import { repairDetail } from \'./routes\'',
    'src/features/repair/routes.ts': 'load: () => import(\'./pages/Detail.vue\')',
    'src/features/repair/pages/Detail.vue': 'import { fields } from \'../fields\'',
    'src/features/repair/fields.ts': '',
    'src/kit/index.ts': 'export { default as Card } from \'./components/Card.vue\'',
    'src/kit/components/Card.vue': '',
  }).map(([file, text]) => ({ file, text }))
  // The way leads from home.ts to Repairs.vue, columns.ts and routes.ts. It stops before
  // Detail.vue, which is a page, so fields.ts, imported only there, is left out too.
  const needed = withImports(sources, file => file.endsWith('home.ts'))
  expect(sources.map(({ file }) => file).filter(file => !needed.has(file))).toEqual([
    'src/features/repair/pages/Detail.vue',
    'src/features/repair/fields.ts',
  ])
})
