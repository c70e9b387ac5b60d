import { readFileSync } from 'node:fs'
import type { Page } from '@playwright/test'

const catalog = JSON.parse(readFileSync(new URL('../src/texts/zh-CN.json', import.meta.url), 'utf8')) as Record<string, unknown>
const families = [...new Set(Object.keys(catalog).filter(key => key.includes('.')).map(key => key.split('.')[0]!))]

/** What a user would find wrong with a page at first sight. */
export async function findFlaws(page: Page): Promise<string[]> {
  const flaws = await page.evaluate(look, families)
  if (!flaws.length) return flaws
  await page.waitForTimeout(1000) // it may have been on the move
  return page.evaluate(look, families)
}

/** Runs in the browser. */
function look(textFamilies: string[]): string[] {
  const flaws = new Set<string>()

  const main = document.querySelector('.page:not([inert]) main')
  if (!main || (!(main as HTMLElement).innerText.trim() && !main.querySelector('img, svg, canvas, input, video, iframe'))) flaws.add('The page is blank')

  const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT)
  while (texts.nextNode()) {
    const text = texts.currentNode.textContent!.trim()
    const owner = texts.currentNode.parentElement!
    if (!text || owner.closest('[inert], script, style, svg')) continue
    if (!owner.checkVisibility({ visibilityProperty: true, opacityProperty: true })) continue
    checkWords(text)
    checkPlace(text, texts.currentNode, owner)
  }
  return [...flaws]

  function checkWords(text: string) {
    const garbage = /\bNaN\b|\bundefined\b|\bnull\b|\[object \w+\]|Invalid Date|\{\w+\}/.exec(text)
    if (garbage) flaws.add(`"${text}" shows ${garbage[0]}`)
    for (const [word, family] of text.matchAll(/([a-z]\w*)\.[a-z]\w*/gi))
      if (textFamilies.includes(family!)) flaws.add(`The text key ${word} is shown as it is`)
  }

  /** Follows a text outwards through the boxes around it, until one lets the user scroll to it. */
  function checkPlace(text: string, node: Node, owner: Element) {
    const range = document.createRange()
    range.selectNodeContents(node)
    const place = range.getBoundingClientRect()
    if (place.width < 2 || place.height < 2) return
    // Letters reach a little over the lines they stand on.
    const slack = parseFloat(getComputedStyle(owner).fontSize) / 2
    let sideways = true
    let upright = true
    let nearest = true

    for (let box: Element | null = owner; box && (sideways || upright); box = box.parentElement) {
      const style = getComputedStyle(box)
      if (style.display === 'inline' || style.display === 'contents') continue
      const { left, right, top, bottom, width, height } = box.getBoundingClientRect()
      const outside = place.right <= left || place.left >= right || place.bottom <= top || place.top >= bottom
      const wide = place.left < left - 1.5 || place.right > right + 1.5
      const high = place.top < top - slack || place.bottom > bottom + slack

      if (/auto|scroll/.test(style.overflowX)) sideways = false
      if (/auto|scroll/.test(style.overflowY)) upright = false
      const cutsSideways = /hidden|clip/.test(style.overflowX)
      const cutsUpright = /hidden|clip/.test(style.overflowY)
      if (cutsSideways && style.textOverflow === 'ellipsis') sideways = false
      if (cutsUpright && style.webkitLineClamp !== 'none') sideways = upright = false
      // Put away on purpose, or there to be read aloud.
      if ((outside || width < 2 || height < 2) && (cutsSideways || cutsUpright)) return

      if (sideways && wide && (nearest || cutsSideways)) return void flaws.add(`"${text}" is wider than its ${nameOf(box)}`)
      if (upright && high && (nearest || cutsUpright)) return void flaws.add(`"${text}" is higher than its ${nameOf(box)}`)
      nearest = false
    }
    if (sideways && (place.left < -1.5 || place.right > innerWidth + 1.5)) flaws.add(`"${text}" runs off the screen`)
  }

  function nameOf(box: Element) {
    return `<${box.localName}${box.classList.length ? ` class="${box.className}"` : ''}>`
  }
}
