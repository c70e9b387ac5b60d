import { vi } from 'vitest'

// Stops the clock during a test. The time of the simulated mills moves only when the test moves it. Fake timers would do
// the same, but slow down each `Date`.
vi.spyOn(Date, 'now').mockReturnValue(Date.now())
