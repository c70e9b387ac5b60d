/** Closes the popup on top, as a tap beside it would. Returns false when none is open. */
export function closePopup() {
  const overlays = [...document.querySelectorAll<HTMLElement>('.van-overlay')].filter(isOpen)
  const top = overlays.sort((a, b) => layer(a) - layer(b)).pop()
  top?.click()
  return top !== undefined
}

const isOpen = (overlay: HTMLElement) =>
  overlay.getClientRects().length > 0
  && getComputedStyle(overlay).visibility === 'visible' // not so in covered pages
  && !overlay.className.includes('leave-active')

const layer = (overlay: HTMLElement) => Number(getComputedStyle(overlay).zIndex) || 0
