/**
 * Describes a value without its content: names, kinds of values and lengths of lists.
 *
 *     [{ name: 'Li', hours: [8, 4] }]  →  [{ name: 'text', hours: ['number', '× 2'] }, '× 1']
 */
export function shapeOf(value: unknown): unknown {
  if (typeof value === 'string') return shapeOfText(value)
  if (value instanceof URLSearchParams || value instanceof FormData) return shapeOf(Object.fromEntries(value))
  if (Array.isArray(value)) return value.length ? [shapeOf(value[0]), `× ${value.length}`] : []
  if (typeof value !== 'object' || value === null) return value == null ? value : typeof value
  return Object.fromEntries(Object.entries(value).map(([name, content]) => [name, shapeOf(content)]))
}

function shapeOfText(text: string) {
  if (!/^\s*[[{]/.test(text)) return 'text'
  try {
    return JSON.stringify(shapeOf(JSON.parse(text)))
  } catch {
    return 'text'
  }
}
