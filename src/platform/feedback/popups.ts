interface OpenPopup { layer: HTMLElement, goBack: () => void }

/** The latest comes last. */
const popups: OpenPopup[] = []
let layers = 100

/** Puts a popup over those that are open. Returns the function that takes it away. */
export function joinPopups(popup: OpenPopup) {
  popups.push(popup)
  popup.layer.style.zIndex = String(layers++)
  return () => { popups.splice(popups.indexOf(popup), 1) }
}

/** The phone's back button closes the popup on top, if it may be closed. Returns false when none is open. */
export function closePopup() {
  const top = popups.findLast(({ layer }) => getComputedStyle(layer).visibility === 'visible') // not so in covered pages
  top?.goBack()
  return top !== undefined
}
