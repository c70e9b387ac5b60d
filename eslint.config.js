/*
 * Builds the lint configuration, which guards the structure of src/ as well as its style. The
 * constants hold config blocks, or selectors for them, and the exported list puts them in order
 * after the recommended sets. For one file ESLint merges the blocks that match it, and where a
 * later block sets the same rule with options, these replace the earlier ones. So a block has to
 * carry the complete options of its rule.
 */
import stylistic from '@stylistic/eslint-plugin'
import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'
import { chineseWords } from './scripts/chinese-words.js'

/** The folders of src/ from the lowest to the highest. Each may import only from those before it. */
const rooms = ['platform', 'texts', 'core', 'kit', 'shared', 'updates', 'home', 'features', 'app']

/**
 * Functions that components have to take from `useAppFacade`. It ties them to their page, so that closing a page
 * never closes another one.
 */
const facade = ['confirm', 'invokeTo', 'navigateTo', 'protect', 'protectOp', 'reLaunch', 'redirectTo', 'showError', 'showToast']
/**
 * The names are blocked only in imports from exactly these two paths. Other exports of core and
 * platform stay open to components.
 */
const facadeOnly = ['@/core', '@/platform'].map(name => ({ name, importNames: facade, message: 'Components take this from useAppFacade().' }))

/**
 * Derives the import ban of a room from its place in `rooms`. For `home` it blocks features and
 * app, both as `@/app` and as `../../app`, while `(/|$)` lets a longer name such as `@/apple`
 * pass. Rooms above kit may import `@/kit` itself or the four listed paths. Within features,
 * `@/features/a` and `@/features/a/routes` pass, but `@/features/a/store` doesn't.
 */
const importRule = (room, paths = []) => ({
  'no-restricted-imports': ['error', {
    paths,
    patterns: [
      ...rooms.slice(rooms.indexOf(room) + 1).map(later => ({
        regex: `^(@/${later}(/|$)|(\\.\\./)+${later}(/|$))`,
        message: `src/${room} stands below src/${later}: see ARCHITECTURE.md.`,
      })),
      ...rooms.indexOf(room) > rooms.indexOf('kit') ? [{
        regex: '^@/kit/(?!(media|pickers|rich|sending/returnToForm)$)',
        message: 'Import from @/kit. Only what few pages load has a path of its own.',
      }] : [],
      { regex: '^@mill/', message: 'The app knows the mill only through its requests.' },
      ...room === 'features' ? [{ regex: '^@/features/[^/]+/(?!routes$)', message: 'Of another feature only its pages may be known, routes.ts, and what it offers others, index.ts.' }] : [],
    ],
  }],
})

/**
 * The second group matches .vue files that the first matches too, and its options replace the
 * first ones. Therefore it builds the room's patterns again along with `facadeOnly`, and has to
 * come second.
 */
const arrows = [
  ...rooms.map(room => ({ files: [`src/${room}/**/*.{ts,vue}`], rules: importRule(room) })),
  ...['shared', 'home', 'features'].map(room => ({ files: [`src/${room}/**/*.vue`], rules: importRule(room, facadeOnly) })),
]

/**
 * Platform and app are left out of `files`. The rule looks at global variables, so an imported or
 * local `confirm` isn't reported.
 */
const browserOnlyInPlatform = {
  files: ['src/{texts,core,kit,shared,updates,home,features}/**/*.{ts,vue}'],
  ignores: ['**/tests/**'],
  rules: {
    'no-restricted-globals': ['error', ...['localStorage', 'sessionStorage', 'indexedDB', 'location', 'history', 'navigator', 'fetch', 'alert', 'confirm', 'prompt']
      .map(name => ({ name, message: 'Go through src/platform.' }))],
  },
}

/**
 * Only calls without arguments read the clock: `new Date()` and `dayjs()` are reported, `new
 * Date(text)` and `dayjs(text)` pass.
 */
const timeComesFromBackEnd = {
  selector: ":matches(NewExpression[callee.name='Date'], CallExpression[callee.name='dayjs'])[arguments.length=0],"
    + "CallExpression[callee.object.name='Date'][callee.property.name='now']",
  message: "The phone's clock may be wrong: take now() of src/platform, or performance.now() for lengths of time.",
}

/**
 * At UTC+8, 07:30 on 5 March would be written as 23:30 on 4 March. The selector goes by the
 * method's name, whatever the object.
 */
const datesAreLocal = {
  selector: "CallExpression[callee.property.name='toISOString']",
  message: 'This writes the time of Greenwich, before 08:00 with the date of yesterday: take formatDateTime() of src/core.',
}

/**
 * `:not(:function *)` leaves the calls that no function encloses, which run during import. So
 * `const title = t('x')` at the top of a module is reported, and `const title = () => t('x')`
 * isn't.
 */
const textsComeAfterModules = {
  selector: 'CallExpression[callee.name=/^(t|ago|count|dateText|field|inUnit|phrase)$/]:not(:function *)',
  message: 'Modules load while the texts are still on their way: look them up within a function.',
}

/**
 * The selector matches the key and not the new name, so `const { data: rows } = useLoad(…)` is
 * reported too. Properties outside the list may be destructured.
 */
const dataStaysLive = {
  selector: 'VariableDeclarator[init.callee.name=/^(use(Load|Pages|Dict|Period|Choice|Tabs|Mill|Submit|Action)|combineLoads)$/] > '
    + 'ObjectPattern > Property[key.name=/^(data|state|error|busy|total|hasMore|selected|params|entry|entries)$/]',
  message: 'This would keep the first value: write `const load = useLoad(…)` and read `load.data`.',
}

/**
 * `textsComeAfterModules` is missing for .vue files, since the top level of a setup script runs
 * when a component is created, not when its module loads.
 */
const restrictedCalls = [
  { files: ['src/**/*.vue'], ignores: ['**/tests/**'], rules: { 'no-restricted-syntax': ['error', timeComesFromBackEnd, datesAreLocal, dataStaysLive] } },
  {
    files: ['src/**/*.ts'],
    ignores: ['**/tests/**'],
    rules: { 'no-restricted-syntax': ['error', timeComesFromBackEnd, datesAreLocal, textsComeAfterModules, dataStaysLive] },
  },
]

/** Rules that need the types, and so take the linter most of its time. */
const promisesAreHandled = {
  files: ['src/**/*.{ts,vue}'],
  ignores: ['**/tests/**'],
  languageOptions: { parserOptions: { projectService: true, extraFileExtensions: ['.vue'] } },
  rules: {
    '@typescript-eslint/return-await': ['error', 'error-handling-correctness-only'],
    '@typescript-eslint/no-floating-promises': 'error',
  },
}

/**
 * The key `texts` in `plugins` is the prefix under which `rules` switches the imported rule on.
 */
const textsComeFromCatalogs = {
  files: ['src/**/*.{ts,vue}'],
  ignores: [
    '**/tests/**', 'src/features/account/agreements/zh-CN.ts',
    'src/features/settings/{debug,developer,logs}/**', 'src/features/account/quickLogin/**', // Developer tools are in Chinese only.
  ],
  plugins: { texts: { rules: { 'chinese-words': chineseWords } } },
  rules: { 'texts/chinese-words': 'error' },
}

/** The layout of the code. `npx eslint --fix` corrects all of it except long lines. */
const layout = {
  plugins: stylistic.configs.customize().plugins,
  rules: {
    ...stylistic.configs.customize({ arrowParens: false, braceStyle: '1tbs' }).rules,
    '@stylistic/max-len': ['error', {
      code: 140, ignoreUrls: true, ignoreStrings: true, ignoreTemplateLiterals: true, ignoreRegExpLiterals: true,
    }],
    '@stylistic/member-delimiter-style': ['error', {
      multiline: { delimiter: 'none' }, singleline: { delimiter: 'comma' }, multilineDetection: 'brackets',
    }],
    '@stylistic/arrow-parens': ['error', 'as-needed'],
    '@stylistic/quotes': ['error', 'single', { avoidEscape: true }],
    '@stylistic/quote-props': ['error', 'as-needed'],
    '@stylistic/max-statements-per-line': 'off',
    '@stylistic/list-style': 'off',
    '@stylistic/multiline-ternary': 'off',
    '@stylistic/indent': ['error', 2, { SwitchCase: 1, ignoredNodes: ['ConditionalExpression', 'TemplateLiteral *'], offsetTernaryExpressions: true, flatTernaryExpressions: true }],
    '@stylistic/indent-binary-ops': 'off',
    '@stylistic/operator-linebreak': ['error', 'before', { overrides: { '=': 'after' } }],
    '@stylistic/no-mixed-operators': 'off',
    '@stylistic/no-extra-parens': 'off',
  },
}

/**
 * The first entry has nothing but `ignores`, which excludes these folders from linting altogether.
 * The recommended sets come before the project's own rules, so that these override them. The block
 * for tests has to stay last, because it switches off rules that earlier blocks set.
 */
export default ts.config(
  { ignores: ['dist/**', 'look/**', 'test-results/**'] },
  ...ts.configs.recommended,
  ...vue.configs['flat/essential'],
  { files: ['**/*.vue'], languageOptions: { parserOptions: { parser: ts.parser } } },
  promisesAreHandled,
  {
    rules: {
      'vue/multi-word-component-names': 'off',
      'vue/no-v-html': 'error',
      'vue/no-restricted-syntax': ['error', {
        selector: 'VAttribute[key.argument.name="style"] Property[key.name=/^(inset|(padding|margin)(Block|Inline)$)/]',
        message: 'The build rewrites these for older web views in style sheets only.',
      }],
      '@typescript-eslint/no-unused-vars': 'off', // The compiler reports unused variables.
      'no-undef': 'off',
      'vue/no-unused-properties': ['error', { groups: ['props'] }],
      eqeqeq: ['error', 'smart'],
      'prefer-const': 'error',
    },
  },
  layout,
  ...arrows,
  browserOnlyInPlatform,
  ...restrictedCalls,
  textsComeFromCatalogs,
  // Tests may use the browser directly, and import from any folder.
  { files: ['src/**/tests/**'], rules: { 'no-restricted-globals': 'off', 'no-restricted-imports': 'off' } },
)
