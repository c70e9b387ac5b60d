/**
 * Wraps four console methods and listens for two window events, so that one callback hears of
 * both.
 */
const levels = ['log', 'info', 'warn', 'error'] as const

type Level = typeof levels[number]

/** Passes all console output and unhandled errors to `tell`. */
export function followConsole(tell: (level: Level, values: unknown[]) => void) {
  for (const level of levels) {
    const write = console[level]
    console[level] = (...values: unknown[]) => {
      write(...values)
      // `tell` mustn't write to the console itself, or it would be called again without end.
      tell(level, values)
    }
  }
  addEventListener('error', ({ error, message }) => tell('error', [error ?? message]))
  addEventListener('unhandledrejection', event => {
    if (!event.defaultPrevented) tell('error', [event.reason])
  })
}
