import { defineConfig } from '@playwright/test'
import { findChromium } from './scripts/chromium.ts'

export default defineConfig({
  testDir: '.',
  testMatch: ['tests/**/*.spec.ts', 'src/**/tests/*.spec.ts'],
  globalSetup: './tests/build.ts',
  outputDir: 'test-results',
  fullyParallel: true,
  workers: '150%', // Tests wait for more than half of their time.
  forbidOnly: !!process.env.CI,
  reporter: 'list',
  // A test runs several phones and a mill on less than one core, so it may fail for lack of time. It is then repeated and
  // reported as flaky.
  timeout: 60_000,
  expect: { timeout: 10_000 },
  use: {
    // A test can open several phones. tests/fixture.ts opens each with its own settings, so there are none here.
    launchOptions: { executablePath: findChromium() },
  },
})
