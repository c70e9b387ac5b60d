import type { Plugin } from 'postcss'

/**
 * Translates lengths in `rpx`, of which the screen is 750 wide. `--rpx` is one of them in pixels:
 * src/theme/tokens.css sets it and limits it on screens wider than a phone.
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
