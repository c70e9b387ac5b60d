import { readdirSync, readFileSync } from 'node:fs'
import type { Page } from '@playwright/test'
import type { World } from '@mill/world'
import { importFromRooms } from './rooms'

/** A form, or a button that changes data. tests/faults.spec.ts sends each of them under all kinds of faults. */
export interface FormSample {
  user: string
  /** Address of the page, such as "mod/task/taskDetail?taskId=7". */
  at: string | ((world: World) => string | Promise<string>)
  /** Opens the form's sheet if it has one, and fills in the form. Not needed for a button without fields. */
  fill?: (phone: Page) => Promise<void>
  /** Whether the form holds a password, which has to be typed again after each fault. */
  isSecret?: true
  send: (phone: Page) => Promise<void>
  /** Whether the mill accepts the same content twice, such as a comment. */
  isRepeatable?: true
  /** The request that sends the form: a part of its path, or a pattern. */
  path: string | RegExp
  /**
   * The list in which the app looks for the record after a lost response, with the fields that every back end sends there.
   * Others may be missing or written differently.
   */
  listed?: { in: string, fields: readonly string[] }
  /** A number that changes when the mill has accepted the form, such as the count of its records. */
  held: (world: World) => number | Promise<number>
}

/** The forms and buttons of a feature by name. `src/features/<name>/tests/forms.ts` exports them as default. */
export type FormSamples = Record<string, FormSample>

const root = new URL('../src/features/', import.meta.url)

/** Returns the features that send forms but have no samples for them. */
export const featuresWithoutForms = () =>
  readdirSync(root).filter(feature => {
    const sources = readdirSync(new URL(feature, root), { recursive: true, encoding: 'utf8' }).filter(file => /\.(vue|ts)$/.test(file))
    return (
      !sources.includes('tests/forms.ts')
      && sources.some(file => readFileSync(new URL(`${feature}/${file}`, root), 'utf8').match(/\buse(Submit|Action|Mark|FlowRequest)\b/))
    )
  })

export async function readForms() {
  const all = await importFromRooms<FormSamples>('tests/forms.ts')
  return all.flatMap(({ room, content }) =>
    Object.entries(content).map(([name, form]) => ({ name: `${room.replace('features/', '')}: ${name}`, form })))
}
