import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { VantResolver } from '@vant/auto-import-resolver'
import logical from 'postcss-logical'
import components from 'unplugin-vue-components/vite'
import { defineConfig } from 'vitest/config'
import { firstPage } from './scripts/first-page.ts'
import { oldestBrowsers } from './scripts/oldest-browsers.ts'
import { screenUnits } from './scripts/screen-units.ts'
import { usedTexts } from './scripts/used-texts.ts'

const folder = (path: string) => fileURLToPath(new URL(path, import.meta.url))

type Modules = { getModuleInfo(id: string): { importers: string[] } | null }

/** The login page and what it can't do without. */
const isOfLogin = (id: string, modules: Modules): boolean => /src\/features\/account\//.test(id)
  && (/pages\/Login\.vue/.test(id) || modules.getModuleInfo(id)?.importers.some(importer => isOfLogin(importer, modules)) === true)

/** What travels in one file: every further request costs a phone on weak Wi-Fi a tenth of a second. */
const files = [
  { name: 'start', tags: ['$initial' as const] },
  { name: 'icons', test: /src\/kit\/(icons\/icons|components\/Icon)/ },
  { name: 'pages', test: /src\/(app\/features|kit\/icons\/more|features\/\w+\/(routes|home))\.ts/ },
  { name: 'controls', test: /vant\/es\/(button|loading|icon|badge|utils|composables)\// },
  // What forms and pages of figures add comes with the first of them.
  {
    name: 'kit',
    test: /src\/kit\/(data|components\/(?!MomentField|ShareStepper|TrendChart|chart|ShareRing|MonthGrid|DateRange|DayCalendar|FloatButton|Hint|FilterRow))/,
  },
  { name: 'home', test: /src\/home\/(?!pages|parts\/Birthday|notices\/Notice)/ },
  { name: (id: string, modules: Modules) => isOfLogin(id, modules) ? 'login' : null, debugName: 'login' },
  // What cards share beyond the kit: else one of them would hold it, and the first card of a home wait for that one.
  { name: 'sending', test: /src\/(kit\/sending\/(?!use(Submit|Draft|Mark|Merge)|FormPart)|kit\/media\/attachments\/localItem|platform\/media)/ },
  { name: 'tasks', test: /src\/features\/repair\/(api|model)\// },
  // A home shows several cards of one feature.
  { name: (id: string) => /src\/features\/(\w+)\/cards\//.exec(id)?.[1] ?? null, debugName: 'cards' },
]

export default defineConfig(({ command }) => ({
  base: './',
  resolve: {
    alias: {
      '@mill': folder('./mill'),
      '@': folder('./src'),
      ...command === 'build' && { pinia: folder('./node_modules/pinia/dist/pinia.esm-browser.prod.js') }, // without its tools for developers
      '../../icon/index.css': folder('./src/theme/controlIcons.css'), // as the controls import it
    },
  },
  plugins: [
    vue({ features: { optionsAPI: false } }), // nor do the controls use it
    usedTexts(),
    firstPage(),
    // Only the controls of Vant are found by their tag; our own components are imported by name.
    components({ dirs: [], resolvers: [VantResolver()], dts: false }),
  ],
  // Pages aren't mirrored in Uyghur, so "start" is the left side; for older web views the build would go by the language.
  css: { postcss: { plugins: [screenUnits(), logical()] } },
  build: {
    target: Object.entries(oldestBrowsers).map(([name, version]) => name + version),
    license: { fileName: 'licenses.md' },
    rolldownOptions: {
      checks: { bundlerTimings: false }, // a busy machine isn't worth a page of text
      // Who takes one piece of the kit doesn't load them all.
      treeshake: { moduleSideEffects: id => !/\/src\/((kit|shared)\/.*\.ts|features\/\w+\/index\.ts|core\/formats\/.*|.*\.vue)$|\/dayjs\//.test(id) },
      output: { codeSplitting: { groups: files } },
    },
  },
  test: {
    include: ['{src,mill,scripts}/**/*.test.ts'],
    environment: 'node',
    testTimeout: 60_000, // the mill makes up a year, also while others use the machine
    env: { TZ: 'Asia/Shanghai' }, // the mills' time
    setupFiles: 'src/texts/tests/chinese.ts',
    server: { deps: { inline: ['vant'] } }, // Node can't import its styles
  },
}))
