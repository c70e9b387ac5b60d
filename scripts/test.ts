/*
 * Runs the build, the type check, the linter and the unit tests at the same time, and the journeys
 * once the build has succeeded. Each check runs a command, reads its counts from a report if it
 * has one, and adds them to the shared `total`. The reports and the built app lie in a temporary
 * folder, which is removed after the last check. The exit code is 1 if anything failed.
 */
import { spawn } from 'node:child_process'
import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { ensureChromium } from './chromium.ts'

// `npm test` runs all checks and prints the output of those that fail.

/** The numbers of tests in a check. */
interface Count { passed: number, failed: number }

const reports = mkdtempSync(join(tmpdir(), 'mill-tests-'))
const total: Count = { passed: 0, failed: 0 }

ensureChromium()
// A failed build resolves to false, which skips the journeys, as they would have no app to open.
// The build itself still counts as one failure.
await Promise.all([
  check('build', `vite build --mode test --outDir ${reports}/app`).then(built => built && runJourneys()),
  check('types', 'vue-tsc --noEmit'),
  check('linter', 'eslint .'),
  check('unit tests', `vitest run --reporter=default --reporter=json --outputFile=${reports}/units.json`, () => {
    const { numPassedTests, numFailedTests } = readReport('units.json')
    return { passed: numPassedTests, failed: numFailedTests }
  }),
])
// This has to wait for all checks, since the journeys use the app in this folder and the counts
// are read from it.
rmSync(reports, { recursive: true })

console.log(`\n${total.passed} passed, ${total.failed} failed`)
process.exitCode = total.failed ? 1 : 0

function runJourneys() {
  return check('journeys', 'playwright test --retries=2 --reporter=dot,json', () => {
    const { stats: { expected, unexpected, flaky }, suites } = readReport('journeys.json')
    for (const title of flakyOf(suites)) console.log(`passed only when tried again: ${title}`)
    // A test that passed on a second or third try counts as passed: 40 expected, 2 flaky and 1
    // unexpected give 42 passed and 1 failed.
    return { passed: expected + flaky, failed: unexpected }
  }, { APP_DIST: `${reports}/app`, PLAYWRIGHT_JSON_OUTPUT_FILE: `${reports}/journeys.json` })
}

/**
 * Resolves to whether the command exited with 0. `count` is called only after the command has
 * ended, when its report is complete. `env` adds to the variables of this process.
 */
async function check(name: string, command: string, count?: () => Count, env = {}): Promise<boolean> {
  const start = Date.now()
  const { good, output } = await run(command, env)
  const { passed, failed } = counted(count)
  total.passed += passed
  // A check that fails without failed tests, such as the linter, counts as one failure.
  total.failed += good ? failed : failed || 1

  const seconds = Math.round((Date.now() - start) / 1000)
  console.log(`${good ? '✓' : '✗'} ${name}${count ? `: ${passed} passed, ${failed} failed` : ''} (${seconds} s)`)
  if (!good) console.log(`\n${output.trim()}\n`)
  return good
}

function run(command: string, env: object): Promise<{ good: boolean, output: string }> {
  return new Promise(resolve => {
    const child = spawn(`npx ${command}`, { shell: true, env: { ...process.env, ...env } })
    let output = ''
    child.stdout.on('data', text => { output += text })
    child.stderr.on('data', text => { output += text })
    // Unlike `exit`, `close` comes after both output streams have ended, so no text is lost. A
    // command killed by a signal has the code null and counts as failed.
    child.on('close', code => resolve({ good: code === 0, output }))
  })
}

function counted(count?: () => Count): Count {
  try {
    return count?.() ?? { passed: 0, failed: 0 }
  } catch {
    return { passed: 0, failed: 0 } // The check broke off before it could write its report.
  }
}

interface Suite { suites?: Suite[], specs?: { title: string, tests: { status: string }[] }[] }

/**
 * Suites nest, so this calls itself for the inner ones. A title is listed if at least one of its
 * tests is flaky.
 */
function flakyOf(suites: readonly Suite[]): string[] {
  return suites.flatMap(({ suites: inner = [], specs = [] }) =>
    [...specs.filter(({ tests }) => tests.some(({ status }) => status === 'flaky')).map(({ title }) => title), ...flakyOf(inner)])
}

function readReport(name: string) {
  return JSON.parse(readFileSync(join(reports, name), 'utf8'))
}
