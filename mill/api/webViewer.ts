/*
 * Serves a small game as a single HTML page, together with a script that keeps links in the same
 * view. The script text is placed inside the page, so it must not contain a closing script tag. In
 * the game, `next` moves the broken end on by 1 to 8 places out of nine, so the same spindle never
 * breaks twice in a row: from 4, a random part of 7 gives (4 + 1 + 7) % 9 = 3. When `left` reaches
 * 0, `broken` becomes -1 and clicks no longer score.
 */
import { endpoints, FileAnswer, open } from '../endpoints'

/**
 * Makes `window.open` and links of a web page open in the same view instead of a new window. Running the script twice
 * does no harm.
 */
const openPatchScript = `(() => {
  if (window.__tessaroOpenPatched) return
  window.__tessaroOpenPatched = true
  window.open = address => { if (address && typeof address === 'string') location.href = address; return null }
  addEventListener('click', event => {
    const link = event.target.closest && event.target.closest('a[target=_blank][href]')
    if (!link) return
    event.preventDefault()
    location.href = link.href
  }, true)
})()`

/** A small game: ends break on nine spindles, and the player joins as many as possible within 30 seconds. */
const game = `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width,initial-scale=1"><title>接线头</title>
<style>
  body { margin: 0; padding: 24px 16px; background: #eef3ff; color: #1d2433; font: 18px/1.5 sans-serif; text-align: center; }
  main { display: grid; grid-template-columns: repeat(3, 1fr); gap: 12px; margin: 20px 0; }
  main button { height: 96px; border: 0; border-radius: 16px; background: #fff; font-size: 34px; }
  main .broken { background: #ffd9d4; }
  #start { width: 100%; height: 52px; border: 0; border-radius: 26px; background: #1c64fd; color: #fff; font-size: 18px; }
</style>
<h1>接线头</h1><p id="told">看到断头就点一下，30 秒内接得越多越好</p><main></main><button id="start">开始</button>
<script>${openPatchScript}
const field = document.querySelector('main'), told = document.querySelector('#told'), start = document.querySelector('#start')
const spindles = Array.from({ length: 9 }, () => field.appendChild(document.createElement('button')))
let broken = -1, pieced = 0, left = 0
const draw = () => spindles.forEach((spindle, place) => {
  spindle.className = place === broken ? 'broken' : ''
  spindle.textContent = place === broken ? '✂️' : '🧵'
})
const next = () => { broken = left > 0 ? (broken + 1 + Math.floor(Math.random() * 8)) % 9 : -1; draw() }
spindles.forEach((spindle, place) => { spindle.onclick = () => { if (place === broken) { pieced++; next() } } })
start.onclick = () => {
  pieced = 0; left = 30; start.disabled = true; next()
  const timer = setInterval(() => {
    left--
    told.textContent = left > 0 ? '还剩 ' + left + ' 秒，已接 ' + pieced + ' 个' : '时间到，一共接了 ' + pieced + ' 个'
    if (left > 0) return
    clearInterval(timer); start.disabled = false; next()
  }, 1000)
}
draw()
</script></html>`

/**
 * `Buffer.from` encodes text as UTF-8 by default, which has to agree with the charset named here,
 * or the Chinese text and the emoji would be garbled. The game does nothing without its inline
 * scripts, hence `allow-scripts`.
 */
export default endpoints({
  'GET game': open(() => new FileAnswer(Buffer.from(game), 'text/html; charset=utf-8', 'game.html', 'allow-scripts')),
})
