import { createServer } from 'vite'
import type { World } from '@mill/world'
import { importFromRooms } from './rooms'

/** The user and the query with which a page is opened for checks. Pages without a user need no session. */
export interface Sample {
  user?: string
  query?: Record<string, string> | ((world: World) => Record<string, string>)
  /** Whether a column of the page is "--" in all rows of the sample, such as the end of work that hasn't begun. */
  hasEmptyColumns?: boolean
}

/** The samples of a feature's pages by path. `src/features/<name>/tests/samples.ts` exports them as default. */
export type Samples = Record<string, Sample>

export interface DeclaredPage {
  path: string
  /** The feature that declares the page. */
  feature: string
}

/** Returns the pages of the app. Child processes reuse the result of their parent. */
export async function findPages(): Promise<DeclaredPage[]> {
  process.env.APP_PAGES ??= JSON.stringify(await askApp())
  return JSON.parse(process.env.APP_PAGES)
}

async function askApp(): Promise<DeclaredPage[]> {
  const vite = await createServer({
    appType: 'custom',
    logLevel: 'error',
    optimizeDeps: { noDiscovery: true },
    server: { middlewareMode: true, ws: false, watch: null },
    ssr: { noExternal: ['vant'] },
  })
  const { pages } = await vite.ssrLoadModule('/tests/declared.ts') as { pages: DeclaredPage[] }
  await vite.close()
  return pages
}

export const readSamples = async (): Promise<Samples> =>
  Object.assign({}, ...(await importFromRooms<Samples>('tests/samples.ts')).map(({ content }) => content))
