import { existsSync, readdirSync, readFileSync } from 'node:fs'
import type { Page } from '@playwright/test'
import type { World } from '@mill/world'

/** A form, or a tap that changes something, as the table of faults takes it through them. */
export interface FormSample {
  user: string
  /** The address of its page, such as "mod/task/taskDetail?taskId=7". */
  at: string | ((world: World) => string | Promise<string>)
  /** Opens what stands in a sheet, and fills it in. A mere tap has nothing to fill in. */
  fill?: (phone: Page) => Promise<void>
  /** Typed anew after each fault: a password. */
  secret?: true
  send: (phone: Page) => Promise<void>
  /** Whether the mill takes the same content twice, such as a comment. */
  isRepeatable?: true
  /** A part of the path that it is sent to, or a pattern. */
  path: string | RegExp
  /** How many of it the mill holds, or what it holds in a number. */
  held: (world: World) => number | Promise<number>
}

/** One for each form and tap of a feature, by what it is called: `src/features/<name>/tests/forms.ts` exports them as default. */
export type FormSamples = Record<string, FormSample>

const root = new URL('../src/features/', import.meta.url)

/** Those that send forms and don't name them. */
export const featuresWithoutForms = () =>
  readdirSync(root).filter(feature => {
    const sources = readdirSync(new URL(feature, root), { recursive: true, encoding: 'utf8' }).filter(file => /\.(vue|ts)$/.test(file))
    return (
      !sources.includes('tests/forms.ts')
      && sources.some(file => readFileSync(new URL(`${feature}/${file}`, root), 'utf8').match(/\buse(Submit|Action|Mark|FlowRequest)\b/))
    )
  })

export async function readForms() {
  const files = readdirSync(root)
    .map(feature => ({ feature, file: new URL(`${feature}/tests/forms.ts`, root) }))
    .filter(({ file }) => existsSync(file))
  const all = await Promise.all(
    files.map(async ({ feature, file }) => {
      const { default: forms } = (await import(file.href)) as { default: FormSamples }
      return Object.entries(forms).map(([name, form]) => ({ name: `${feature}: ${name}`, form }))
    }),
  )
  return all.flat()
}
