const secretNames = /authorization|token|passw|pwd|secret|cookie|session/i
/**
 * Names of fields that hold a secret code, such as "smsCode" or the code of a door. A `code` that is a number, as in
 * each reply, is harmless.
 */
const codeNames = /^((sms|social|auth|verify)?code|lockKey)$/i
const masked = '[Masked]'

/** Returns a copy in which passwords, tokens and codes are masked. They are recognised by their field names. */
export function maskSecrets<T>(value: T): T {
  return copyOf(value) as T
}

/** Masks the body of a request. A body that is plain text can only be a token. */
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

/** Masks the secrets within a text: in JSON, in the query of an address, and after "Bearer" or "Basic". */
function copyOfText(text: string): string {
  if (/^\s*[[{]/.test(text)) {
    try {
      return JSON.stringify(copyOf(JSON.parse(text)))
    } catch {
      // The text only looks like JSON. It is masked as plain text below.
    }
  }
  return text
    .replace(/([\w-]+)=[^&\s]+/g, (pair, name: string) => (isSecret(name, pair) ? `${name}=${masked}` : pair))
    .replace(/\b(Bearer|Basic) \S+/g, `$1 ${masked}`)
}
