import { vi } from 'vitest'

// Stops the clock during a test: the time of its mills moves only when the test moves it.
vi.useFakeTimers({ toFake: ['Date'] })
