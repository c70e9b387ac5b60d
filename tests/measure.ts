import type { Page } from '@playwright/test'

/** Something that must be quick on a slow phone. `src/features/<name>/tests/measures.ts` exports a list of them as default. */
export interface Measure {
  name: string
  /** Who is signed in, if anybody. */
  user?: string
  /** Leads to where the time begins; the phone is new and its page still empty. */
  prepare?(page: Page): Promise<unknown>
  /** What the time is taken of. Addresses such as "#/mod/main/home" are enough to go somewhere. */
  run(page: Page): Promise<unknown>
}
