const secretNames = /passw|pwd|token|secret|cookie|authorization|session|^(sms|social|auth|verify)?code$/i
const masked = '[Masked]'

/** A copy without passwords, tokens and codes, which are known by the names of their fields. */
export function maskSecrets<T>(value: T): T {
  return copyOf(value) as T
}

function copyOf(value: unknown): unknown {
  if (typeof value === 'string')
    return value.replace(/([\w-]+)=[^&\s]+/g, (pair, name: string) => (secretNames.test(name) ? `${name}=${masked}` : pair))
  if (Array.isArray(value)) return value.map(copyOf)
  if (typeof value !== 'object' || value === null) return value

  const fields = value instanceof URLSearchParams || value instanceof FormData ? [...value] : Object.entries(value)
  return Object.fromEntries(fields.map(([name, content]) =>
    [name, typeof content === 'string' && secretNames.test(name) ? masked : copyOf(content)]))
}
