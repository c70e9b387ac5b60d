import type { Component } from 'vue'
import { useOpenPage } from './hooks'
import { doubleTap } from './navigation'
import type { OpenPage } from './stack'

/** A component that is shown over a page until it emits `close`. */
export interface Layer {
  readonly key: symbol
  readonly component: Component
  readonly props: object
}

export const closeLayer = ({ layers }: OpenPage, layer: Layer) => layers.splice(layers.indexOf(layer), 1)

/** Returns a function that opens a component over the current page. A double tap opens it once. */
export function useLayer<Props extends object>(component: new () => { $props: Props }) {
  const { layers } = useOpenPage()
  let openedAt = -doubleTap
  return (props: Props) => {
    if (performance.now() - openedAt < doubleTap) return
    openedAt = performance.now()
    layers.push({ key: Symbol(), component, props })
  }
}
