import type { App } from 'vue'

/** Notes what nobody has dealt with. That the user cancelled something is no failure. */
export function noteFailures(app: App) {
  app.config.errorHandler = error => {
    if (!isCancel(error)) console.error('[app]', error)
  }
  addEventListener('unhandledrejection', event => {
    if (isCancel(event.reason)) event.preventDefault()
  })
}

const isCancel = (error: unknown) => Object(error).$isAbortError === true
