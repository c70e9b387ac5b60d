import type { Component } from 'vue'
import { t, type TextKey, type Texts } from '@/texts'

/** A page of the app, with the keys of its query and what it answers to who invoked it as types. */
export interface Page<Keys extends string = never, Result = unknown> extends PageOptions {
  readonly path: string
  /** Only for the compiler. */
  readonly types?: (keys: Keys) => Result
}

/** Any page, whatever its query and result. */
export type AnyPage = Page

interface PageOptions {
  readonly title: TextKey | { text: string }
  readonly load: () => Promise<{ default: Component }>
  /** What the component is told, where several pages share one. */
  readonly props?: Readonly<Record<string, unknown>>
  /** Needs no session. */
  readonly open?: true
  /** Has to stand soon: it says nothing else. The login page needs no other page either. */
  readonly texts?: Exclude<Texts, 'pages'>
  /** Back leaves the app. */
  readonly entry?: true
}

const pages = new Map<string, AnyPage>()

export function definePage<Keys extends string = never, Result = unknown>(path: string, options: PageOptions): Page<Keys, Result> {
  const page = { path, ...options }
  pages.set(path, page)
  return page
}

let declare: () => Promise<unknown> = async () => {}

/** Says what declares the pages that the start of the app doesn't bring, so that its first page needn't wait for them. */
export const restOfPages = (declareThem: typeof declare) => { declare = declareThem }

export const declareRest = () => declare()

export const declaredPages = () => [...pages.values()]

/** A page by its path, for rooms that can't import the feature it belongs to. */
export const pageAt = <Keys extends string = never>(path: string) => pages.get(path) as Page<Keys> | undefined

export const titleOf = ({ title }: AnyPage) => typeof title === 'string' ? t(title) : title.text
