import { vi } from 'vitest'

// What a test asks one after the other belongs to one moment: the clocks of its mills move only when they are told to.
vi.useFakeTimers({ toFake: ['Date'] })
