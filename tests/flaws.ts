import { readFileSync } from 'node:fs'
import type { Page } from '@playwright/test'

const catalog = JSON.parse(readFileSync(new URL('../src/texts/zh-CN.json', import.meta.url), 'utf8')) as Record<string, unknown>
const families = [...new Set(Object.keys(catalog).filter(key => key.includes('.')).map(key => key.split('.')[0]!))]

/** Returns the flaws of a page that a user would notice at once. `onlyContent` skips those of the layout. */
export async function findFlaws(
  page: Page, { onlyContent = false, hasLargeLetters = false, hasEmptyColumns = false } = {},
): Promise<string[]> {
  const options = { textFamilies: families, onlyContent, hasLargeLetters, hasEmptyColumns }
  let flaws = await page.evaluate(findFlawsInBrowser, options)
  for (let more = 3; flaws.length && more; more--) {
    await page.waitForTimeout(1000) // An element may have been moving, so the page is checked again.
    flaws = await page.evaluate(findFlawsInBrowser, options)
  }
  return flaws
}

interface Options {
  textFamilies: string[]
  onlyContent: boolean
  /** Whether the phone enlarges its letters, so that tables may be wider than the screen. */
  hasLargeLetters: boolean
  /** Whether a column may lack its value in all rows, such as the end of work that hasn't begun. */
  hasEmptyColumns: boolean
}

/** Checks the page. This function runs in the browser, so it can't use anything outside of itself. */
function findFlawsInBrowser({ textFamilies, onlyContent, hasLargeLetters, hasEmptyColumns }: Options): string[] {
  const flaws = new Set<string>()

  const main = document.querySelector('.page:not([inert]) main')
  if (!main || (!(main as HTMLElement).innerText.trim() && !main.querySelector('img, svg, canvas, input, video, iframe')))
    flaws.add('The page is blank')

  const lines: { text: string, owner: Element, place: DOMRect }[] = []
  let number: { text: string, line: Element, place: DOMRect } | undefined
  const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT)
  while (texts.nextNode()) {
    const text = texts.currentNode.textContent!.trim()
    const owner = texts.currentNode.parentElement!
    if (!text || owner.closest('[inert], script, style, svg')) continue
    if (!owner.checkVisibility({ visibilityProperty: true, opacityProperty: true })) continue
    checkWords(text)
    if (onlyContent) continue
    checkPlace(text, texts.currentNode, owner)
    checkLetters(text, owner)
    checkOrder(texts.currentNode as Text, owner)
    checkLines(texts.currentNode as Text, owner)
  }
  if (onlyContent) return [...flaws]
  checkOverlaps()
  checkTaps()
  checkTables()
  if (!hasEmptyColumns) checkMissingValues()
  if (document.querySelector('svg.icon path:not([d])')) flaws.add('An icon has no picture')
  return [...flaws]

  /** Checks the size and contrast of letters, which are read at arm's length beside a machine. */
  function checkLetters(text: string, owner: Element) {
    // Hidden letters are initials in place of a person's picture. The name stands beside them.
    if (owner.closest('[aria-hidden=true]')) return
    const { fontSize, color } = getComputedStyle(owner)
    checkSize(`"${text}"`, fontSize, owner.closest('[role=cell]') && !owner.closest('small') ? 14 : 12)

    if (owner.closest(':disabled, [aria-disabled=true]')) return
    const ground = groundOf(owner)
    const ink = colorOf(color)
    if (!ground || ink[3] === 0) return
    const contrast = contrastOf(over(ink, ground), ground)
    if (contrast < 4.5)
      flaws.add(`"${text}" has a contrast of ${contrast.toFixed(1)}: ${color} on rgb(${ground.map(Math.round).slice(0, 3).join(', ')})`)
  }

  function checkSize(name: string, size: string, least: number) {
    if (parseFloat(size) < least - 0.01) flaws.add(`${name} is set in ${parseFloat(size)} px, less than ${least}`)
  }

  /** Checks mixed lines in Uyghur: a word after a number has to stand to its left. */
  function checkOrder(node: Text, owner: Element) {
    let line = owner
    while (/inline|contents/.test(getComputedStyle(line).display)) line = line.parentElement!
    for (const { 0: text, index } of node.data.matchAll(/[^\s\u2066-\u2069]+/g)) {
      const isNumber = /^[\d.,:*]+%?$/.test(text)
      if (!isNumber && !number) continue
      const range = document.createRange()
      range.setStart(node, index)
      range.setEnd(node, index + text.length)
      const place = range.getBoundingClientRect()
      if (
        number?.line === line
        && /^[\u0600-\u06ff]/.test(text)
        && place.left > number.place.left
        && Math.abs(place.bottom - number.place.bottom) < place.height / 2
      )
        flaws.add(`"${text}" stands on the wrong side of "${number.text}"`)
      number = isNumber ? { text, line, place } : undefined
    }
  }

  /**
   * Checks that no number or word is broken, such as 109 into "10" and "9". Only long names may be. Records the lines for
   * `checkOverlaps`.
   */
  function checkLines(node: Text, owner: Element) {
    const range = document.createRange()
    range.selectNodeContents(node)
    const places = [...range.getClientRects()].filter(({ width }) => width > 2)
    lines.push(...places.map(place => ({ text: node.data.trim(), owner, place })))
    if (places.length < 2) return
    const longestWhole = 5
    // Without `keep-all`, Chinese text may break anywhere.
    const words = getComputedStyle(owner).wordBreak === 'keep-all' ? /[\d.,:]+|[\u4e00-\u9fff]+/g : /[\d.,:]+|小时|分钟/g
    for (const { 0: word, index } of node.data.matchAll(words)) {
      if (word.length > longestWhole) continue
      range.setStart(node, index)
      range.setEnd(node, index + word.length)
      const [first, ...others] = range.getClientRects()
      if (others.some(({ top }) => top > first!.top + first!.height / 2)) flaws.add(`"${word}" is broken in "${node.data.trim()}"`)
    }
  }

  /** Checks that neighbouring texts don't run into each other. */
  function checkOverlaps() {
    const isLayer = ({ position, overflowX }: CSSStyleDeclaration) => /absolute|fixed|sticky/.test(position) || overflowX !== 'visible'
    const layerOf = (part: Element) => {
      let layer: Element | null = part
      while (layer && !isLayer(getComputedStyle(layer))) layer = layer.parentElement
      return layer
    }
    const blockOf = (part: Element) => {
      let block = part
      while (/^inline|contents/.test(getComputedStyle(block).display)) block = block.parentElement!
      return block
    }
    lines.forEach((one, index) => {
      for (const other of lines.slice(index + 1)) {
        const width = Math.min(one.place.right, other.place.right) - Math.max(one.place.left, other.place.left)
        const height = Math.min(one.place.bottom, other.place.bottom) - Math.max(one.place.top, other.place.top)
        if (width < 0 || height < one.place.height / 2 || blockOf(one.owner) === blockOf(other.owner)) continue
        if (layerOf(one.owner) === layerOf(other.owner)) flaws.add(`"${one.text}" runs into "${other.text}"`)
      }
    })
  }

  /** Returns the nearest element that scrolls, whose hidden content is reachable. */
  function scrollerOf(part: Element): Element {
    for (let outer = part.parentElement; outer; outer = outer.parentElement)
      if (/auto|scroll/.test(getComputedStyle(outer).overflowY)) return outer
    return document.documentElement
  }

  /** Checks that controls are large enough for a gloved finger. Small ones may extend their touch area. */
  function checkTaps() {
    const controls = 'button:enabled, a[href], input:enabled, textarea, [role=tab], [role=row]:is(.open, :has(.link, [role=checkbox]))'
    for (const target of document.querySelectorAll(controls)) {
      const isInSentence = [...target.parentElement!.childNodes].some(
        ({ nodeType, textContent }) => nodeType === Node.TEXT_NODE && textContent!.trim(),
      )
      if (isInSentence || target.closest('[inert]') || !target.checkVisibility({ visibilityProperty: true, opacityProperty: true }))
        continue
      const name = `"${target.textContent!.trim() || target.getAttribute('aria-label') || target.getAttribute('placeholder') || target.className}"`
      if (target.matches('input, textarea')) checkSize(name, getComputedStyle(target).fontSize, 14)
      const { left, right, top, bottom, width, height } = target.getBoundingClientRect()
      if (height > 43.4 || width < 2 || height < 2) continue
      const [x, middle] = [(left + right) / 2, (top + bottom) / 2]
      const seen = scrollerOf(target).getBoundingClientRect()
      const ends = [middle - 21, middle + 21].filter(y => seen.top < y && y < seen.bottom).map(y => document.elementFromPoint(x, y))
      const answers = (hit: Element | null) =>
        !hit || target.contains(hit) || (hit.contains(target) && hit.matches('label, .van-cell, [role=row], [role=cell]'))
      if (!ends.every(answers)) flaws.add(`${name} is ${Math.round(height)} px high to tap`)
    }
  }

  /**
   * Checks tables on the smallest phone: a few Chinese columns have to fit side by side, and heads must leave room for
   * rows. Three that can be tapped, below each other, are 132 px high. A column that stays in view must not cover those
   * before it.
   */
  function checkTables() {
    for (const table of document.querySelectorAll('.page:not([inert]) [role=table]')) {
      const columns = [...table.querySelectorAll('[role=columnheader]')]
      const fixed = columns.findIndex(head => head.matches('.stays'))
      for (const head of columns.slice(0, Math.max(0, fixed)))
        if (head.clientWidth && head.getBoundingClientRect().left > columns[fixed]!.getBoundingClientRect().left - 2)
          flaws.add(`The column ${head.textContent} is covered by ${columns[fixed]!.textContent}`)
      const heads = columns.map(head => head.textContent!.trim())
      const height = table.querySelector('[role=row]')?.clientHeight ?? 0
      if (height > 132) flaws.add(`The heads ${heads.join(', ')} are ${height} px high`)
      if (document.documentElement.lang !== 'zh-CN' || hasLargeLetters) continue
      const room = table.parentElement!
      if (heads.length <= 9 && room.scrollWidth > room.clientWidth + 1)
        flaws.add(`The table of ${heads.join(', ')} is wider than the screen`)
    }
  }

  /** Checks that no column lacks its value in every row, as if the page read a field that the back end doesn't send. */
  function checkMissingValues() {
    for (const table of document.querySelectorAll('.page:not([inert]) [role=table]')) {
      const rows = [...table.querySelectorAll('[role=row]:has([role=cell])')].map(row => [...row.querySelectorAll('[role=cell]')])
      if (rows.length < 2) continue
      table.querySelectorAll('[role=columnheader]').forEach((head, place) => {
        if (rows.every(cells => cells[place]?.textContent!.trim() === '--')) flaws.add(`"${head.textContent!.trim()}" is "--" in all rows`)
      })
    }
  }

  type Colour = number[]

  function colorOf(text: string): Colour {
    const [red = 0, green = 0, blue = 0, alpha = 1] = (text.match(/[\d.]+/g) ?? []).map(Number)
    return text.startsWith('color(') ? [red * 255, green * 255, blue * 255, alpha] : [red, green, blue, alpha]
  }
  function over([red, green, blue, alpha]: Colour, ground: Colour): Colour {
    return [red!, green!, blue!].map((part, place) => part * alpha! + ground[place]! * (1 - alpha!))
  }
  function contrastOf(one: Colour, other: Colour) {
    const [light, dark] = [one, other]
      .map(colour => {
        const [red, green, blue] = colour
          .map(part => part / 255)
          .map(part => (part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4))
        return 0.2126 * red! + 0.7152 * green! + 0.0722 * blue! + 0.05
      })
      .sort((a, b) => b - a)
    return light! / dark!
  }
  /** The background colour of a text. Undefined on pictures, where it is unknown. */
  function groundOf(owner: Element): Colour | undefined {
    const veils: Colour[] = []
    for (let box: Element | null = owner; box; box = box.parentElement) {
      const { backgroundColor, backgroundImage, opacity } = getComputedStyle(box)
      if (backgroundImage !== 'none' || Number(opacity) < 1) return undefined
      const colour = colorOf(backgroundColor)
      if (colour[3]! > 0) veils.push(colour)
      if (colour[3] === 1) break
    }
    return veils.reduceRight((ground, veil) => over(veil, ground), [255, 255, 255])
  }

  function checkWords(text: string) {
    const garbage = /\bNaN\b|\bundefined\b|\bnull\b|\btrue\b|\bfalse\b|\[object \w+\]|Invalid Date|\{\w+\}|\d\.\d{7,}/.exec(text)
    if (garbage) flaws.add(`"${text}" shows ${garbage[0]}`)
    for (const [word, family] of text.matchAll(/([a-z]\w*)\.[a-z]\w*/gi))
      if (textFamilies.includes(family!)) flaws.add(`The text key ${word} is shown as it is`)
  }

  /** Checks that a text isn't cut off by the boxes around it, up to the first one that scrolls. */
  function checkPlace(text: string, node: Node, owner: Element) {
    const range = document.createRange()
    range.selectNodeContents(node)
    const place = range.getBoundingClientRect()
    if (place.width < 2 || place.height < 2) return
    // Letters reach a little beyond their line box.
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
      // Such a text is hidden on purpose, or meant for screen readers.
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
