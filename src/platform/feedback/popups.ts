interface OpenPopup { layer: HTMLElement, goBack: () => void }

/** The open popups, newest last. */
const popups: (OpenPopup & { openedAt: number })[] = []
let layers = 100

/** Adds a popup above the open ones. Returns the function that removes it. */
export function joinPopups(popup: OpenPopup) {
  const opened = { ...popup, openedAt: performance.now() }
  popups.push(opened)
  popup.layer.style.zIndex = String(layers++)
  return () => { popups.splice(popups.indexOf(opened), 1) }
}

/** Whether the topmost popup has just opened. A tap on it may then be the second tap of the double tap that opened it. */
export const hasJustOpened = () => performance.now() - (popups[popups.length - 1]?.openedAt ?? -Infinity) <= 300

/** Asks the topmost popup to close when the back button is pressed. Returns false if no popup is open. */
export function closePopup() {
  const top = popups.findLast(({ layer }) => getComputedStyle(layer).visibility === 'visible') // Popups of covered pages are hidden.
  top?.goBack()
  return top !== undefined
}
