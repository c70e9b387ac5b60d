import { useSystemStore } from '@/core'
import { now } from '@/platform'
import { keepDraft, removeDraft, type KeptDraft } from './kept'
import type { Draft } from './useDraft'

/** What has been sent of a form, and how that stands. */
export type Ledger = Pick<Draft, 'opened' | 'note' | 'leave' | 'finish' | 'sent' | 'awaited'> & { text(): string | Promise<string> }

/** For a form without a draft: the phone keeps only that something was sent, so that its user reads what he can't see any more. */
export function createLedger(name: string, address: string, text: Ledger['text']): Ledger {
  const writer = useSystemStore().sessionInfo?.userId
  const begin = (): KeptDraft => ({ name, address, since: now().getTime(), secret: true, sent: [] })
  let state = begin()

  function clear() {
    if (writer) void removeDraft(writer, state)
    state = begin()
  }
  return {
    opened: Promise.resolve(),
    text,
    async note(change) {
      state = { ...state, ...change }
      if (writer)
        await (state.awaited
          ? keepDraft(writer, { ...state, sent: state.sent.map(({ at }) => ({ at, what: null, form: '' })) })
          : removeDraft(writer, state))
    },
    leave: clear,
    finish: clear,
    get sent() { return state.sent },
    get awaited() { return !!state.awaited },
  }
}
