import { vi } from 'vitest'

// Stops the clock during a test. The time of the simulated mills moves only when the test moves it.
vi.useFakeTimers({ toFake: ['Date'] })
