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

/** Whether a module belongs to the login page: the page itself, or a module of its feature that it imports. */
const isOfLogin = (id: string, modules: Modules): boolean => /src\/features\/account\//.test(id)
  && (/pages\/Login\.vue/.test(id) || modules.getModuleInfo(id)?.importers.some(importer => isOfLogin(importer, modules)) === true)

/**
 * The files into which the build joins modules. Few files load faster: on weak Wi-Fi every further request costs a
 * phone a tenth of a second.
 */
const files = [
  { name: 'start', tags: ['$initial' as const] },
  { name: 'pages', test: /src\/(app\/features|theme\/moreIcons|features\/\w+\/(routes|home))\.ts/ },
  // The parts of the kit that most pages need. The others load with the first page that shows them.
  { name: 'kit', test: /src\/kit\/(data|components\/(?!FormRow|TextField))/, minShareCount: 20 },
  { name: 'home', test: /src\/home\/(?!parts\/BirthdayRain|notices\/Notice)/ },
  { name: (id: string, modules: Modules) => isOfLogin(id, modules) ? 'login' : null, debugName: 'login' },
  // Modules that several cards share. Without these groups the build would put them into the file of one card, and
  // the first card of a home would wait for it.
  { name: 'sending', test: /src\/(kit\/sending\/(?!use(Submit|Draft|Mark)|form(Delivery|Faults)|marks|FormPart)|kit\/media\/attachments\/localItem|platform\/media\/files)/ },
  { name: 'tasks', test: /src\/features\/repair\/(api|model)\// },
  // The cards of a feature share one file, since a home often shows several of them. Workers don't see the top cards of
  // leaders.
  {
    name: (id: string) => /src\/features\/(\w+)\/(?:cards\/(?!Leader|Logistics)|parts\/Headline)/.exec(id)?.[1] ?? null,
    debugName: 'cards',
  },
  { name: 'updates', test: /src\/updates\/(HomeUpdates|store)/ },
  { name: 'locale', test: /vant\/es\/locale/ }, // Uyghur phones load it at their first page.
  {
    name: 'forms',
    test: /src\/kit\/(sending\/(use(Submit|Draft)|[fF]orm)|components\/(FormRow|TextField|ChoiceField))|vant\/es\/(field|style|utils|composables)/,
  },
]

export default defineConfig(({ command }) => ({
  base: './',
  resolve: {
    alias: {
      '@mill': folder('./mill'),
      '@': folder('./src'),
      // Leaves out the developer tools of Pinia.
      ...command === 'build' && { pinia: folder('./node_modules/pinia/dist/pinia.esm-browser.prod.js') },
      '../../icon/index.css': folder('./src/theme/controlIcons.css'), // The path by which Vant imports its icon font.
    },
  },
  plugins: [
    vue({ features: { optionsAPI: false } }), // Neither the app nor Vant uses the options API.
    usedTexts(),
    firstPage(),
    // Imports the components of Vant for their tags, such as <van-field>. The app's own components are imported by
    // name.
    components({ dirs: [], resolvers: [VantResolver()], dts: false }),
  ],
  // Translates "start" and "end" to left and right for older web views. "start" is always the left side, since pages
  // aren't mirrored in Uyghur.
  css: { postcss: { plugins: [screenUnits(), logical()] } },
  build: {
    target: Object.entries(oldestBrowsers).map(([name, version]) => name + version),
    license: { fileName: 'licenses.md' },
    rolldownOptions: {
      checks: { bundlerTimings: false }, // Hides long warnings about slow plugins, which a busy machine causes.
      // These modules do nothing when they are only imported, so the build can leave out those that a page doesn't
      // use.
      treeshake: { moduleSideEffects: id => !/\/src\/((kit|shared|platform\/media)\/.*\.ts|features\/\w+\/index\.ts|core\/formats\/.*|.*\.vue)$|\/dayjs\//.test(id) },
      output: { codeSplitting: { groups: files } },
    },
  },
  test: {
    include: ['{src,mill,scripts}/**/*.test.ts'],
    environment: 'node',
    testTimeout: 60_000, // The simulated mill generates the records of a year, which takes long on a busy machine.
    env: { TZ: 'Asia/Shanghai' }, // The time zone of the mills.
    setupFiles: 'src/texts/tests/chinese.ts',
    server: { deps: { inline: ['vant'] } }, // Vite has to load Vant, since Node can't import its styles.
  },
}))
