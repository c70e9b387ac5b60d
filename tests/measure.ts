import type { Page } from '@playwright/test'

/**
 * An action that has to be fast on a slow phone. `tests/measures.ts` of a feature, the kit or the home page exports a
 * list of them as default.
 */
export interface Measure {
  name: string
  /** The signed-in user, if any. */
  user?: string
  /** Runs on a page of tests/gallery instead of the app. */
  isInGallery?: true
  /** Steps before the measurement. The phone is new and its page still empty. */
  prepare?(page: Page): Promise<unknown>
  /** The unit of the value that `run` returns. Default: "ms". */
  unit?: string
  /**
   * The measured steps. Addresses such as "#/mod/main/home" are enough to navigate. If it returns a number, this is
   * the result, such as the milliseconds of a short step. Otherwise the time of all steps is the result.
   */
  run(page: Page): Promise<unknown>
}

/** Counts the dropped frames during a movement on the screen. */
export async function droppedFrames(page: Page, move: () => Promise<unknown>) {
  const browser = page.context().browser()!
  await browser.startTracing(page, { categories: ['disabled-by-default-devtools.timeline.frame', 'devtools.timeline.frame'] })
  await move()
  const { traceEvents } = JSON.parse(String(await browser.stopTracing())) as {
    traceEvents: { name: string, args: { hasPartialUpdate?: boolean } }[]
  }
  return traceEvents.filter(({ name, args }) => name === 'DroppedFrame' && !args.hasPartialUpdate).length
}
