let count = 0

/** How often the user has touched the screen or a key. What changes before he does wasn't done by him. */
export const touches = () => count

export function followTouches() {
  for (const type of ['pointerdown', 'keydown', 'input']) addEventListener(type, () => { count++ }, { capture: true, passive: true })
}
