/*
 * Serves the app and a simulated mill back end together on one local port. The mill's server is
 * created first and hands requests to Vite's middleware, while Vite attaches its hot reload to
 * that same server. Once the server listens, the console shows the address and the demo accounts,
 * and a timer then prints new faults and SMS codes from the shared `world`.
 */
import { createServer as createVite } from 'vite'
import { demoAccounts, demoPassword } from '../mill/world/session/accounts'
import { publish } from '../mill/world/app/appVersions'
import { smsCodes } from '../mill/world/session/smsCodes'
import { createMillServer } from '../mill/http'
import { createWorld } from '../mill/world'

const port = Number(process.env.PORT ?? 8080)
const world = createWorld()
publish(world, { versionName: '0.2.0', updateLog: '<p>首页打开更快</p><p>报修照片可以标注故障位置</p>' })
/**
 * The two need each other: Vite wants the server for `hmr`, and the server wants Vite's
 * middleware. The callback reads `vite` only when a request comes, and `listen` runs after `vite`
 * is assigned, so the constant is set by then.
 */
const server = createMillServer(world, (request, response) => vite.middlewares(request, response))
const vite = await createVite({ server: { middlewareMode: true, hmr: { server } } })

server.on('error', (error: NodeJS.ErrnoException) => {
  console.error(error.code === 'EADDRINUSE' ? `Port ${port} is taken. Choose another: PORT=8081 npm start` : error.message)
  process.exit(1)
})
server.listen(port, 'localhost', () => {
  console.log(`\nThe app: http://localhost:${port}\n\nSign in as any of these; the password is always ${demoPassword}\n`)
  printColumns(demoAccounts(world).map(({ username, post }) => [username, post.name]))
})

/** The numbers of faults and of SMS codes of the simulated mill that are already printed. */
let told = 0
let sent = 0
setInterval(() => {
  for (; told < world.faults.length; told++) console.error(`[mill] ${world.faults[told]}`)
  for (; sent < smsCodes(world).length; sent++) {
    const { phone, code, sentAt } = smsCodes(world)[sent]!
    console.log(`[mill] ${sentAt} code for ${phone}: ${code}`)
  }
}, 500).unref()

function printColumns(accounts: [string, string][]) {
  // Chinese characters fill two columns of a terminal, so they count double: a name of two has
  // width 4 and gets 14 spaces to reach 18.
  const width = (text: string) => [...text].reduce((sum, letter) => sum + (letter > '\u2e7f' ? 2 : 1), 0)
  const pad = (text: string, to: number) => text + ' '.repeat(Math.max(to - width(text), 1))
  const cells = accounts.map(([username, post]) => pad(username, 18) + pad(post, 18))
  // The accounts run down the columns: 7 cells make 3 rows, and the first row shows cells 0, 3 and
  // 6.
  const rows = Math.ceil(cells.length / 3)
  for (let row = 0; row < rows; row++) console.log(`  ${cells.filter((_, place) => place % rows === row).join('')}`)
}
