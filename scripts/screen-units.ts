import type { Plugin } from 'postcss'

/**
 * Translates lengths in rpx, a unit of this app: 1/750 of the app's width. `--rpx` is the length of one rpx in
 * pixels. src/theme/tokens.css sets it, with a limit for screens wider than a phone.
 */
export function screenUnits(): Plugin {
  return {
    postcssPlugin: 'screen-units',
    Declaration(declaration) {
      if (!declaration.value.includes('rpx')) return
      declaration.value = declaration.value.replace(/(-?\d*\.?\d+)rpx\b/g, (_, number: string) =>
        number === '0' ? '0px' : `calc(${number} * var(--rpx))`)
    },
  }
}
