import { isIOS } from './device'

/** The state of a history entry: its place, and the addresses of all pages open at that time. */
export interface Note { depth: number, pages: string[] }

/** The browser's history. The path stands after `#`, so that any file server or phone shell can host the app. */
export const address = {
  current: () => location.hash.replace(/^#?\/?/, ''),
  /** The state of the current entry. Missing after a followed link or a typed address. */
  note: () => history.state as Note | null,
  add: (path: string, note: Note) => history.pushState(note, '', '#/' + path),
  replace: (path: string, note: Note) => history.replaceState(note, '', '#/' + path),
  move: (steps: number) => history.go(steps),
  /**
   * Calls `run` once entries can be added. The back button of iPhones skips entries that were added before the user's
   * first tap.
   */
  whenReady(run: () => void) {
    if (isIOS) addEventListener('click', run, { capture: true, once: true })
    else run()
  },
  /** Calls `listener` after the user or `move` has gone to another history entry. */
  onMove(listener: () => void) {
    history.scrollRestoration = 'manual'
    // Vant, the component library, would take these events for a press of the back button.
    addEventListener('popstate', event => { event.stopImmediatePropagation(); listener() }, { capture: true })
  },
}

/** The parameters of the link to the app, as in "…/?embedded=1&env=test#/mod/main/home". */
export const launchParams = () => Object.fromEntries(new URLSearchParams(location.search)) as Partial<Record<string, string>>

/** The address of the app without its open page. */
export const appAddress = () => location.origin + location.pathname
