/** What an entry of the browser's history notes: its place, and the addresses of all pages open at the time. */
export interface Note { depth: number, pages: string[] }

/**
 * The browser's history. The address stands after the `#`, so that any file server or phone shell can host the app.
 */
export const address = {
  current: () => location.hash.replace(/^#?\/?/, ''),
  /** Nothing where the user followed a link or typed the address. */
  note: () => history.state as Note | null,
  add: (path: string, note: Note) => history.pushState(note, '', '#/' + path),
  replace: (path: string, note: Note) => history.replaceState(note, '', '#/' + path),
  move: (steps: number) => history.go(steps),
  /** The user, or `move`, went to another entry. */
  onMove(listener: () => void) {
    history.scrollRestoration = 'manual'
    // the controls must not take a move of ours for a back press
    addEventListener('popstate', event => { event.stopImmediatePropagation(); listener() }, { capture: true })
  },
}

/** What the link to the app says of whoever has opened it, as in "…/?embedded=1&env=test#/mod/main/home". */
export const launchParams = () => Object.fromEntries(new URLSearchParams(location.search)) as Partial<Record<string, string>>

/** Where the app itself is, without the page that stands open. */
export const appAddress = () => location.origin + location.pathname
