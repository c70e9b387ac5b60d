import type { Component } from 'vue'
import { t, type TextKey, type Texts } from '@/texts'

/** A page of the app. Its types name the keys of its query and its result. */
export interface Page<Keys extends string = never, Result = unknown> extends PageOptions {
  readonly path: string
  /** Never set. Holds the types of the query and the result for the compiler. */
  readonly types?: (keys: Keys) => Result
}

/** A page with any query and result. */
export type AnyPage = Page

interface PageOptions {
  readonly title: TextKey | { text: string }
  readonly load: () => Promise<{ default: Component }>
  /** Props of the component, where several pages share it. */
  readonly props?: Readonly<Record<string, unknown>>
  /** Opens without a session. */
  readonly open?: true
  /** The part of the catalog that the page needs. The login page and the home must show up quickly. */
  readonly texts?: Exclude<Texts, 'pages'>
  /** The back button leaves the app from here. */
  readonly entry?: true
}

const pages = new Map<string, AnyPage>()

export function definePage<Keys extends string = never, Result = unknown>(path: string, options: PageOptions): Page<Keys, Result> {
  const page = { path, ...options }
  pages.set(path, page)
  return page
}

let declare: () => Promise<unknown> = async () => {}

/** Sets the function that declares the pages which the first page doesn't need. */
export const restOfPages = (declareThem: typeof declare) => { declare = declareThem }

export const declareRest = () => declare()

export const declaredPages = () => [...pages.values()]

/** Finds a page by its path, for code that may not import the feature of the page. */
export const pageAt = <Keys extends string = never>(path: string) => pages.get(path) as Page<Keys> | undefined

export const titleOf = ({ title }: AnyPage) => typeof title === 'string' ? t(title) : title.text
