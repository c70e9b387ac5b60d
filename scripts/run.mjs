// `node scripts/run.mjs <command>` installs what a fresh clone lacks, then runs scripts/<command>.ts.
import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('..', import.meta.url))
process.chdir(root)

const run = (command, args, options) => {
  const { status } = spawnSync(command, args, { stdio: 'inherit', shell: process.platform === 'win32', ...options })
  if (status !== 0) process.exit(status ?? 1)
}

const { dependencies, devDependencies } = JSON.parse(readFileSync('package.json', 'utf8'))
if (!Object.keys({ ...dependencies, ...devDependencies }).every(name => existsSync(`node_modules/${name}`))) {
  console.log('Installing packages…')
  run('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'])
}

const [command, ...rest] = process.argv.slice(2)
run(process.execPath, ['--import', 'tsx', `scripts/${command}.ts`, ...rest])
