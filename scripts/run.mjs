// `node scripts/run.mjs <command>` installs what a fresh clone lacks, then runs scripts/<command>.ts.
import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import { fileURLToPath, pathToFileURL } from 'node:url'

const root = fileURLToPath(new URL('..', import.meta.url))
process.chdir(root)

const { dependencies, devDependencies } = JSON.parse(readFileSync('package.json', 'utf8'))
if (!Object.keys({ ...dependencies, ...devDependencies }).every(name => existsSync(`node_modules/${name}`))) {
  console.log('Installing packages…')
  const { status } = spawnSync('npm ci --no-audit --no-fund --loglevel=error', { stdio: 'inherit', shell: true })
  if (status !== 0) process.exit(status ?? 1)
}

// If npm is stopped from outside, it stops only the shell between itself and this process.
const shell = process.ppid
if (process.env.npm_command) setInterval(() => { if (process.ppid !== shell) process.exit() }, 500).unref()

// The script runs in this process, so that a signal stops its server, too.
const [node, , command, ...rest] = process.argv
const script = `${root}scripts/${command}.ts`
process.argv = [node, script, ...rest]
await import('tsx')
await import(pathToFileURL(script).href)
