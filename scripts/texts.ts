import { readFileSync, writeFileSync } from 'node:fs'

/**
 * This script brings the Uyghur catalog up to the Chinese one: the same keys in the same order. A new key whose
 * Chinese text exists under another key takes over the Uyghur text from there. The others are printed, to be
 * translated by hand.
 */
type Catalog = Record<string, string>

const place = (name: string) => new URL(`../src/texts/${name}.json`, import.meta.url)
const read = (name: string): Catalog => JSON.parse(readFileSync(place(name), 'utf8'))

const chinese = read('zh-CN')
const uyghur = read('ug-CN')

const phrases = new Map(Object.entries(uyghur).map(([key, text]) => [chinese[key], text]))

const texts = Object.entries(chinese).map(([key, text]) => ({ key, text, translated: uyghur[key] ?? phrases.get(text) }))
const missing = texts.filter(({ translated }) => !translated)

const complete = texts.filter(({ translated }) => translated).map(({ key, translated }) => [key, translated])
writeFileSync(place('ug-CN'), JSON.stringify(Object.fromEntries(complete), null, 2) + '\n')

for (const { key, text } of missing) console.log(`${key}: ${text}`)
console.log(missing.length ? `${missing.length} texts have no Uyghur yet` : 'Every text has its Uyghur')
process.exitCode = missing.length ? 1 : 0
