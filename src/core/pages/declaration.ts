import type { Component } from 'vue'
import { t, type TextKey, type Texts } from '@/texts'

/** A page of the app. `Keys` are the keys of its query. `Result` is what it returns to the page that opened it. */
export interface Page<Keys extends string = never, Result = unknown> extends PageOptions {
  readonly path: string
  /** Never set. Tells the compiler the types of the query and the result. */
  readonly types?: (keys: Keys) => Result
}

/** Any page, whatever its query and result. */
export type AnyPage = Page

interface PageOptions {
  readonly title: TextKey | { text: string }
  readonly load: () => Promise<{ default: Component }>
  /** Props for a component that several pages share. */
  readonly props?: Readonly<Record<string, unknown>>
  /** The page opens without a signed-in user. */
  readonly open?: true
  /**
   * The part of the texts that the page loads. Default: all. The login page and the home load fewer, so that they
   * appear sooner.
   */
  readonly texts?: Exclude<Texts, 'pages'>
  /** The back button leaves the app from this page. */
  readonly entry?: true
}

const pages = new Map<string, AnyPage>()

export function definePage<Keys extends string = never, Result = unknown>(path: string, options: PageOptions): Page<Keys, Result> {
  if (pages.has(path)) throw new Error(`Two pages have the path ${path}`)
  const page = { path, ...options }
  pages.set(path, page)
  return page
}

let declare: () => Promise<unknown> = async () => {}

/** Sets the function that declares all pages besides the home page and those of the account. */
export const restOfPages = (declareThem: typeof declare) => { declare = declareThem }

export const declareRest = () => declare()

export const declaredPages = () => [...pages.values()]

/** Finds a page by its path, for code that may not import the feature of the page. */
export const pageAt = <Keys extends string = never>(path: string) => pages.get(path) as Page<Keys> | undefined

export const titleOf = ({ title }: AnyPage) => typeof title === 'string' ? t(title) : title.text
