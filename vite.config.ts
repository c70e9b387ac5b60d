import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { VantResolver } from '@vant/auto-import-resolver'
import logical from 'postcss-logical'
import components from 'unplugin-vue-components/vite'
import { defineConfig } from 'vitest/config'
import { iconFont } from './scripts/icon-font.ts'
import { screenUnits } from './scripts/screen-units.ts'
import { usedTexts } from './scripts/used-texts.ts'

const folder = (path: string) => fileURLToPath(new URL(path, import.meta.url))

export default defineConfig({
  base: './',
  resolve: { alias: { '@mill': folder('./mill'), '@': folder('./src') } },
  plugins: [
    vue(),
    iconFont(),
    usedTexts(),
    // Only the controls of Vant are found by their tag; our own components are imported by name.
    components({ dirs: [], resolvers: [VantResolver()], dts: false }),
  ],
  // Pages aren't mirrored in Uyghur, so "start" is the left side; for older web views the build would go by the language.
  css: { postcss: { plugins: [screenUnits(), logical()] } },
  build: { target: ['chrome80', 'safari14'], chunkSizeWarningLimit: 700 },
  test: {
    include: ['{src,mill,scripts}/**/*.test.ts'],
    environment: 'node',
    setupFiles: 'src/texts/tests/chinese.ts',
    server: { deps: { inline: ['vant'] } }, // Node can't import its styles
  },
})
