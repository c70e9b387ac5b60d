/**
 * The browser's history behind the page stack. The address stands after the `#`, so that any file server or phone
 * shell can host the app.
 */
export const address = {
  current: () => location.hash.replace(/^#?\/?/, ''),
  note: () => history.state as unknown,
  add: (path: string, note: unknown) => history.pushState(note, '', '#/' + path),
  replace: (path: string, note: unknown) => history.replaceState(note, '', '#/' + path),
  move: (steps: number) => history.go(steps),
  /** The user, or `move`, went to another entry. */
  onMove(listener: () => void) {
    history.scrollRestoration = 'manual'
    // first of all listeners, and the only one: the controls must not take a move of ours for a back press
    addEventListener('popstate', event => { event.stopImmediatePropagation(); listener() }, { capture: true })
  },
}
