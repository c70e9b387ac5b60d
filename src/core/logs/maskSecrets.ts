const secretNames = /authorization|token|passw|pwd|secret|cookie|session/i
/** Also the name of harmless numbers, such as that of a reply. */
const codeNames = /^(sms|social|auth|verify)?code$/i
const masked = '[Masked]'

/** A copy without passwords, tokens and codes, which are known by the names of their fields. */
export function maskSecrets<T>(value: T): T {
  return copyOf(value) as T
}

/** What is sent with a request. Only tokens travel as a bare text, which has no name to go by. */
export const maskBody = (body: unknown) =>
  typeof body === 'string' && !/^\s*[[{]/.test(body) ? masked : maskSecrets(body)

const isSecret = (name: string, content: unknown) =>
  secretNames.test(name) ? content != null && content !== '' : codeNames.test(name) && typeof content === 'string'

function copyOf(value: unknown): unknown {
  if (typeof value === 'string') return copyOfText(value)
  if (Array.isArray(value)) return value.map(copyOf)
  if (typeof value !== 'object' || value === null) return value

  const fields = value instanceof URLSearchParams || value instanceof FormData ? [...value] : Object.entries(value)
  return Object.fromEntries(fields.map(([name, content]) => [name, isSecret(name, content) ? masked : copyOf(content)]))
}

/** JSON within a text is masked as such, and an address by the names of its query. */
function copyOfText(text: string): string {
  if (/^\s*[[{]/.test(text)) {
    try {
      return JSON.stringify(copyOf(JSON.parse(text)))
    } catch {
      // only looks like JSON
    }
  }
  return text
    .replace(/([\w-]+)=[^&\s]+/g, (pair, name: string) => (isSecret(name, pair) ? `${name}=${masked}` : pair))
    .replace(/\b(Bearer|Basic) \S+/g, `$1 ${masked}`)
}
