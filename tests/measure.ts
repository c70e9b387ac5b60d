import type { Page } from '@playwright/test'

/**
 * Something that must be quick on a slow phone. `tests/measures.ts` of a feature, the kit or the home exports a list
 * of them as default.
 */
export interface Measure {
  name: string
  /** Who is signed in, if anybody. */
  user?: string
  /** On a page of tests/gallery in place of the app. */
  gallery?: true
  /** Leads to where the time begins; the phone is new and its page still empty. */
  prepare?(page: Page): Promise<unknown>
  /** Of what `run` gives. */
  unit?: string
  /**
   * What the time is taken of. Addresses such as "#/mod/main/home" are enough to go somewhere.
   * May give the milliseconds itself, where a few of them count, or another figure.
   */
  run(page: Page): Promise<unknown>
}

/** How often the screen stood still while something moved on it. */
export async function droppedFrames(page: Page, move: () => Promise<unknown>) {
  const browser = page.context().browser()!
  await browser.startTracing(page, { categories: ['disabled-by-default-devtools.timeline.frame', 'devtools.timeline.frame'] })
  await move()
  const { traceEvents } = JSON.parse(String(await browser.stopTracing())) as {
    traceEvents: { name: string, args: { hasPartialUpdate?: boolean } }[]
  }
  return traceEvents.filter(({ name, args }) => name === 'DroppedFrame' && !args.hasPartialUpdate).length
}
