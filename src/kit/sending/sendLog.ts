import { useSystemStore } from '@/core'
import { nextState } from './draftState'
import { createStoredDraft, removeDraft, storeDraft } from './storedDrafts'
import type { Draft } from './useDraft'

/** The log of the attempts to send a form. It also holds whether the user still has to be told the result. */
export type SendLog =
  & Pick<Draft, 'name' | 'form' | 'subject' | 'opened' | 'sent' | 'isAwaited'>
  & Pick<Draft, 'markSending' | 'settle' | 'addSent' | 'dropSent' | 'leave' | 'finish' | 'goOn'>
  & { text(): string | Promise<string> }

/** Creates the log of a form without a draft. The phone stores only that something was sent, not what. */
export function createSendLog(formName: string, address: string, text: SendLog['text']): SendLog {
  const writer = useSystemStore().sessionInfo?.userId
  const begin = () => ({ ...createStoredDraft([address, formName], address), isSecret: true })
  let log = begin()
  const { name, form, subject } = log

  async function store() {
    if (writer) await storeDraft(writer, { ...log, sent: log.sent.map(() => ({ what: null, form: '' })) })
  }
  async function clear() {
    if (writer) await removeDraft(writer, log)
  }
  function restart() {
    void clear()
    log = begin()
  }

  return {
    name,
    form,
    subject,
    opened: Promise.resolve(),
    text,
    async markSending(isFindable) {
      log = { ...log, isFindable, state: nextState(log.state, 'send') }
      await store()
    },
    async settle() {
      log = { ...log, state: nextState(log.state, 'settle') }
      await clear()
    },
    async addSent(sent) {
      log = { ...log, sent: [...log.sent, sent] }
      await store()
    },
    async dropSent(sent) {
      log = { ...log, sent: log.sent.filter(one => one !== sent) }
      await store()
    },
    leave: restart,
    finish: restart,
    goOn: restart,
    get sent() { return log.sent },
    get isAwaited() { return log.state === 'sending' },
  }
}
