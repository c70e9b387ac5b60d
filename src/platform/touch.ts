import { isIOS } from './device'

let count = 0

/** Counts touches and key presses. What changes in a form before the first one is a default, not the user's input. */
export const touches = () => count

export function followTouches() {
  for (const type of ['pointerdown', 'keydown', 'input']) addEventListener(type, () => { count++ }, { capture: true, passive: true })
}

/**
 * Keeps iPhones from enlarging the page when a field with small letters gets the focus. Only iPhones let users enlarge
 * a page with this limit, so other phones don't get it.
 */
export function limitScaleOnFocus() {
  if (isIOS) document.querySelector<HTMLMetaElement>('meta[name=viewport]')!.content += ', maximum-scale=1'
}

/** Milliseconds within which two taps at one place count as one. */
const doubleTap = 400
/** The largest distance in pixels between two taps of a trembling finger. */
const sameSpotRadius = 24

/**
 * Ignores the second tap of a double tap if the first one has put another control under the finger, such as the
 * remove mark of the next photo or the answer to a question. A control that is tapped twice gets both taps.
 */
export function dropStrayTaps() {
  let last = { touch: 0, at: -doubleTap, x: 0, y: 0, control: null as EventTarget | null }

  addEventListener('click', event => {
    const { clientX: x, clientY: y, timeStamp: at, target, detail } = event
    // Key presses have no position, and a tap on a label causes a second click on its field.
    if (detail === 0 || last.touch === count) return
    const control = (target as Element).closest('button, a, label, input, textarea') ?? target
    const isSecond = at - last.at < doubleTap && Math.hypot(x - last.x, y - last.y) < sameSpotRadius
    if (isSecond && control !== last.control) {
      event.stopImmediatePropagation()
      event.preventDefault()
    } else {
      last = { touch: count, at, x, y, control }
    }
  }, { capture: true })
}
