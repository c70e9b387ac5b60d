/** A document as the back end's editor stores it: nested blocks that end in pieces of text. */
export interface Block {
  type?: string
  children?: readonly Block[] | null
  text?: string
  [field: string]: unknown
}

const elements: Readonly<Record<string, string>> = {
  paragraph: 'p',
  header1: 'h1', header2: 'h2', header3: 'h3', header4: 'h4', header5: 'h5', header6: 'h6',
  link: 'a',
  'bulleted-list': 'ul', 'numbered-list': 'ol', 'list-item': 'li',
  blockquote: 'blockquote',
  'code-block': 'pre',
  table: 'table', 'table-row': 'tr', 'table-cell': 'td', 'table-header-cell': 'th',
}

/** Converts the document to HTML, which still has to be cleaned. Consecutive list items of the same kind form a list. */
export function toHtml(blocks: readonly Block[]): string {
  let html = ''
  let open = ''
  for (const block of [...blocks.filter(isBlock), {}]) {
    const list = block.type !== 'list-item' ? '' : block.ordered === true ? 'ol' : 'ul'
    if (list !== open) html += (open && `</${open}>`) + (list && `<${list}>`)
    open = list
    html += htmlOf(block)
  }
  return html
}

/** Whether an entry is a block. Some documents contain other entries, such as null. */
const isBlock = (block: unknown): block is Block => typeof block === 'object' && block !== null

/** Converts plain text to HTML, with a paragraph for each line. Some editors write entities such as "&nbsp;" into plain text. */
export const linesToHtml = (text: string) => toHtml(text.split('\n').map(line => ({ type: 'paragraph', children: [{ text: line }] })))
  .replace(/&amp;(#?\w+;)/g, '&$1')

/** Matches an HTML tag with any attributes. */
const tag = /<(?:!--|\/?[a-z][a-z\d-]*(?:\s(?:"[^"]*"|'[^']*'|[^"'<>])*)?\/?>)/i

export const isHtml = (text: string) => tag.test(text)

/** Escapes "<" that begins no tag, as in "温度<a5". Browsers would leave out the text after it. */
export const keepLessThan = (html: string) => html.replace(new RegExp(`<(?!${tag.source.slice(1)})`, 'gi'), '&lt;')

function htmlOf(block: Block): string {
  const { type, children, src, poster } = block
  if (typeof type !== 'string') return typeof block.text === 'string' ? textOf(block) : ''
  if (type === 'image') return element('img', { src, style: sizeOf(block) })
  if (type === 'video') return element('video', { src, poster, controls: true, style: sizeOf(block) }, '')

  const name = elements[type] ?? 'div'
  return element(
    name,
    name === 'a' ? { href: block.url || block.href } : { style: placingOf(block) },
    Array.isArray(children) ? children.filter(isBlock).map(htmlOf).join('') : '',
  )
}

function sizeOf({ style }: Block) {
  const { width, height } = Object(style) as Record<string, unknown>
  return css({ width: lengthOf(width), height: lengthOf(height) })
}

function placingOf({ align, textAlign, indent, textIndent }: Block) {
  const aligned = String(align || textAlign)
  const indented = indent || textIndent
  return css({
    'text-align': ['left', 'center', 'right', 'justify'].includes(aligned) && aligned,
    'text-indent': typeof indented === 'number' ? indented > 0 && `${indented}em` : lengthOf(indented),
  })
}

/** The tags of text formats, from the innermost to the outermost. */
const marks = { code: 'code', through: 's', strikethrough: 's', underline: 'u', italic: 'em', bold: 'strong' }

function textOf(run: Block): string {
  const style = css({
    color: run.color,
    'background-color': run.bgColor,
    'font-size': lengthOf(run.fontSize),
    'font-family': run.fontFamily && fontsLike(String(run.fontFamily)),
  })
  const text = escape(run.text).replace(/ {2,}/g, blanks => '\u00a0'.repeat(blanks.length))
  return Object.entries(marks).reduce(
    (html, [mark, name]) => (run[mark] ? element(name, {}, html) : html),
    style ? element('span', { style }, text) : text,
  )
}

/** Fonts that phones have, in place of the fonts on the computers where documents are written. */
const substitutes: [name: RegExp, fonts: string][] = [
  [/黑体|SimHei/, '"SimHei","Microsoft YaHei","WenQuanYi Micro Hei",sans-serif'],
  [/仿宋|FangSong/, '"FangSong","STFangSong","SimSun",serif'],
  [/宋体|SimSun/, '"SimSun","Microsoft YaHei",serif'],
  [/楷体|KaiTi/, '"KaiTi","STKaiti","SimSun",serif'],
  [/微软雅黑/, '"Microsoft YaHei","PingFang SC","Hiragino Sans GB",sans-serif'],
]

function fontsLike(name: string) {
  const fonts = substitutes.find(([known]) => known.test(name))?.[1] ?? 'sans-serif'
  return fonts.includes(`"${name}"`) ? fonts : `"${name}",${fonts}`
}

/**
 * Converts a length from a document for the style of an element. Documents contain points, or pixels of a screen that
 * is 375 pixels wide.
 */
function lengthOf(length: unknown): string {
  const [, amount, unit] = /^\s*(\d*\.?\d+)\s*(\S*)/.exec(String(length)) ?? []
  if (!amount) return ''
  if (unit === 'em' || unit === '%') return amount + unit
  const perUnit = typeof length === 'number' || unit === 'px' ? 2 : unit === 'rpx' ? 1 : 2.67
  return `calc(${Math.round(Number(amount) * perUnit)} * var(--rpx))`
}

const css = (style: Record<string, unknown>) => given(style).map(([name, value]) => `${name}:${value}`).join(';')

const element = (name: string, attributes: Record<string, unknown>, content?: string) =>
  `<${name}${given(attributes)
    .map(([key, value]) => ` ${key}="${escape(value)}"`)
    .join('')}>${content === undefined ? '' : `${content}</${name}>`}`

/** The attributes or styles that have a value. An object in place of a text is an error in the document. */
const given = (values: Record<string, unknown>) => Object.entries(values).filter(([, value]) => value && typeof value !== 'object')

const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' }
const escape = (text: unknown) => String(text).replace(/[&<>"]/g, letter => entities[letter]!)
