import { defineConfig } from '@playwright/test'
import { findChromium } from './scripts/chromium.ts'

export default defineConfig({
  testDir: '.',
  testMatch: ['tests/**/*.spec.ts', 'src/**/tests/*.spec.ts'],
  globalSetup: './tests/build.ts',
  outputDir: 'test-results',
  fullyParallel: true,
  workers: '100%',
  forbidOnly: !!process.env.CI,
  reporter: 'list',
  expect: { timeout: 5000 },
  use: {
    // Several phones stand in one test, so each is opened by tests/fixture.ts with its own settings.
    launchOptions: { executablePath: findChromium() },
  },
})
