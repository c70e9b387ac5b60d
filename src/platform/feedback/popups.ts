interface OpenPopup { layer: HTMLElement, goBack: () => void }

/** The open popups, newest last. */
const popups: OpenPopup[] = []
let layers = 100

/** Adds a popup above the open ones. Returns the function that removes it. */
export function joinPopups(popup: OpenPopup) {
  popups.push(popup)
  popup.layer.style.zIndex = String(layers++)
  return () => { popups.splice(popups.indexOf(popup), 1) }
}

/** Asks the topmost popup to close when the back button is pressed. Returns false if no popup is open. */
export function closePopup() {
  const top = popups.findLast(({ layer }) => getComputedStyle(layer).visibility === 'visible') // Popups of covered pages are hidden.
  top?.goBack()
  return top !== undefined
}
