import { isInShell } from './device'

const mostChecks = 80
const checkEvery = 100

const arrivals: Partial<Record<'zelRuntime' | 'zelSupport', Promise<void>>> = {}

/**
 * Returns an object that the phone shell adds to the page. Some phones add it seconds after the start, so the first
 * caller waits. Undefined in a browser.
 */
export async function partOfShell<Name extends keyof typeof arrivals>(name: Name): Promise<Window[Name]> {
  if (!window[name] && isInShell) await (arrivals[name] ??= waitFor(name))
  return window[name]
}

async function waitFor(name: keyof typeof arrivals) {
  for (let check = 0; check < mostChecks && !window[name]; check++) await new Promise(resolve => setTimeout(resolve, checkEvery))
}
