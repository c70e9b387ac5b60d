import type { Component } from 'vue'
import { useOpenPage } from './hooks'
import type { OpenPage } from './stack'

/** A component that stands over a page until it emits `close`. */
export interface Layer {
  readonly key: symbol
  readonly component: Component
  readonly props: object
}

/** Gives what opens a component over the page that calls. A second tap meanwhile opens no second one. */
export function useLayer<Props extends object>(component: Component<Props>) {
  const { layers } = useOpenPage()
  return (props: Props) => {
    if (!layers.some(layer => layer.component === component)) layers.push({ key: Symbol(), component, props })
  }
}

export const closeLayer = ({ layers }: OpenPage, layer: Layer) => layers.splice(layers.indexOf(layer), 1)
