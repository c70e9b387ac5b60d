import type { Component } from 'vue'
import { useOpenPage } from './hooks'
import { doubleTap } from './navigation'
import type { OpenPage } from './stack'

/** A component that stands over a page until it emits `close`. */
export interface Layer {
  readonly key: symbol
  readonly component: Component
  readonly props: object
}

export const closeLayer = ({ layers }: OpenPage, layer: Layer) => layers.splice(layers.indexOf(layer), 1)

/** Gives what opens a component over the page that calls; a double tap opens one. */
export function useLayer<Props extends object>(component: new () => { $props: Props }) {
  const { layers } = useOpenPage()
  let openedAt = -doubleTap
  return (props: Props) => {
    if (performance.now() - openedAt < doubleTap) return
    openedAt = performance.now()
    layers.push({ key: Symbol(), component, props })
  }
}
