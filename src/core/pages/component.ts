import type { Component } from 'vue'
import { loadTexts } from '@/texts'
import { declareRest, type AnyPage } from './declaration'
import { topPage } from './stack'

const loaded = new WeakMap<AnyPage, Component>()

export const loadedComponent = (page: AnyPage) => loaded.get(page)

export async function loadComponent(page: AnyPage) {
  const [{ default: component }] = await Promise.all([
    page.load(),
    loadTexts(page.texts ?? 'pages'),
    page.texts === 'login' || declareRest(),
  ])
  loaded.set(page, component)
  return component
}

/** Resolves when the first page has loaded, or has failed to load and can show an error. */
export const firstPageLoaded = () => loadComponent(topPage.value!.page).catch(() => {})
