/**
 * The state of a draft:
 * - `editing`: the form is being filled in.
 * - `stored`: the user has saved the draft for later. It stays in its form, without a time limit, until it has been sent.
 * - `sending`: the user has tapped "send" and hasn't been told whether the form has arrived.
 * - `sendingStored`: like `sending`, for a stored draft.
 * - `left`: the user has left the form. It opens empty and offers to bring the draft back.
 */
export type DraftState = 'editing' | 'stored' | 'sending' | 'sendingStored' | 'left'

/**
 * The events that change the state of a draft:
 * - `settle`: the user has been told that the form wasn't sent.
 * - `arrive`: the form has arrived as it was sent, without the changes that the user made afterwards.
 */
export type DraftEvent = 'store' | 'send' | 'settle' | 'arrive' | 'leave' | 'reopen'

const transitions: Record<DraftState, Partial<Record<DraftEvent, DraftState>>> = {
  editing: { store: 'stored', send: 'sending', leave: 'left' },
  stored: { send: 'sendingStored' },
  sending: { store: 'sendingStored', settle: 'editing', arrive: 'left', leave: 'left' },
  sendingStored: { settle: 'stored', arrive: 'left', leave: 'stored' },
  left: { reopen: 'editing' },
}

/** Returns the state after an event. An event without a transition changes nothing. */
export const nextState = (state: DraftState, event: DraftEvent) => transitions[state][event] ?? state

export const isSending = (state: DraftState) => state === 'sending' || state === 'sendingStored'
export const isStored = (state: DraftState) => state === 'stored' || state === 'sendingStored'
