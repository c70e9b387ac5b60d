import type { App } from 'vue'

/** Logs errors that no code has handled. A cancelled action isn't an error. */
export function logUnhandledErrors(app: App) {
  app.config.errorHandler = error => {
    if (!isCancel(error)) console.error('[app]', error)
  }
  addEventListener('unhandledrejection', event => {
    if (isCancel(event.reason)) event.preventDefault()
  })
}

const isCancel = (error: unknown) => Object(error).$isAbortError === true
