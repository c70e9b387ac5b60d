import type { Component } from 'vue'
import type { AnyPage } from './declaration'
import { topPage } from './stack'

const loaded = new WeakMap<AnyPage, Component>()

export const loadedComponent = (page: AnyPage) => loaded.get(page)

export async function loadComponent(page: AnyPage) {
  const { default: component } = await page.load!()
  loaded.set(page, component)
  return component
}

/** Settles when the first page can be drawn, or can tell why not. */
export const firstPageLoaded = () => loadComponent(topPage.value!.page).catch(() => {})
