/**
 * Adds functions that the oldest supported browsers lack (scripts/oldest-browsers.ts). For newer syntax and styles,
 * the build does this.
 */
const additions = {
  // A negative place counts from the end: at(-1) on three items reads index 2. It needs only a
  // length and indices, so strings share it.
  at<T>(this: ArrayLike<T>, place: number) {
    return this[place < 0 ? this.length + place : place]
  },
  // Without a match, `findLastIndex` gives -1, and `this[-1]` is undefined, which is the result
  // for "not found".
  findLast<T>(this: T[], test: (value: T, place: number) => boolean) {
    return this[this.findLastIndex(test)]
  },
  findLastIndex<T>(this: T[], test: (value: T, place: number) => boolean) {
    for (let place = this.length - 1; place >= 0; place--) if (test(this[place]!, place)) return place
    return -1
  },
}

for (const [name, value] of Object.entries(additions)) add(Array.prototype, name, value)
add(String.prototype, 'at', additions.at)
add(String.prototype, 'replaceAll', function (this: string, found: string | RegExp, by: string) {
  return typeof found === 'string' ? this.split(found).join(by) : this.replace(found, by)
})
add(Object, 'hasOwn', (owner: object, key: PropertyKey) => Object.prototype.hasOwnProperty.call(owner, key))
add(URL, 'canParse', (address: string, base?: string) => {
  try {
    return Boolean(new URL(address, base))
  } catch {
    return false
  }
})
add(Element.prototype, 'replaceChildren', function (this: Element, ...nodes: (Node | string)[]) {
  this.textContent = ''
  this.append(...nodes)
})

/**
 * Keeps a function that the browser has already. defineProperty makes the new one non-enumerable,
 * so a for...in loop over an array doesn't meet it.
 */
function add(to: object, name: string, value: unknown) {
  if (!(name in to)) Object.defineProperty(to, name, { value, writable: true, configurable: true })
}
