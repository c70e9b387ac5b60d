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
  // Several phones and a mill share a core with others: what fails for lack of time is tried again, and told.
  timeout: 60_000,
  expect: { timeout: 10_000 },
  use: {
    // Several phones stand in one test, so each is opened by tests/fixture.ts with its own settings.
    launchOptions: { executablePath: findChromium() },
  },
})
