import { shallowRef, watch } from 'vue'
import { fromAddress, pageAt, returnTo, titleOf, toAddress, topPage, useOpenPage, useSystemStore } from '@/core'
import { askUser } from '@/platform'
import { t } from '@/texts'
import { findDrafts, keepDraft, removeDraft, type KeptDraft } from './kept'
import { underWay } from './underWay'

/** The form that the user has just been led back to. */
const wanted = shallowRef<{ name: string }>()

/** Tells wherever the user is what has become of a form. Gives whether he wants to go back to it. */
export function askToReturn(address: string, text: string) {
  const page = pageAt(fromAddress(address).path)
  return askUser({ title: page && titleOf(page), text, yes: t('sending_module.openForm'), no: t('sending_module.later') })
}

export function leadBack({ address, name }: Pick<KeptDraft, 'address' | 'name'>) {
  returnTo(address)
  wanted.value = { name }
}

/**
 * Opens the form that stands in a sheet of this page again, when the user is led back to it or the phone had ended the
 * app: `open` gets the name of its draft, such as "rating 4711", in two.
 */
export function useReopened(open: (form: string, subject: string) => unknown) {
  const page = useOpenPage()
  const { sessionInfo } = useSystemStore()
  const openBy = (name: string) => {
    const [form = '', ...subject] = name.split(' ')
    open(form, subject.join(' '))
  }

  void findDrafts(sessionInfo!.userId).then(drafts => {
    const address = toAddress(page.page, page.query)
    const draft = drafts.findLast(one => !one.left && one.address === address)
    if (draft) openBy(draft.name)
  })
  watch(wanted, form => { if (form && topPage.value === page) openBy(form.name) })
}

/** Once for each session: what he has sent without learning what became of it. */
export function tellOfAwaited() {
  const system = useSystemStore()
  let told: string | undefined
  watch(
    [() => system.sessionInfo?.userId, topPage],
    async ([writer, top]) => {
      if (!writer) told = undefined
      if (!writer || writer === told || top?.page.open) return
      told = writer
      for (const draft of await findDrafts(writer))
        if (draft.awaited && !underWay.has(draft.name) && !isOpen(draft)) await tell(writer, draft)
    },
    { immediate: true },
  )
}

/** Its form looks for it by itself. */
const isOpen = ({ address }: KeptDraft) => !!topPage.value && toAddress(topPage.value.page, topPage.value.query) === address

async function tell(writer: string, draft: KeptDraft) {
  const goes = await askToReturn(draft.address, t(draft.sent.length ? 'sending_module.unknown' : 'sending_module.notSent'))
  if (draft.secret) await removeDraft(writer, draft)
  else if (!draft.sent.length || !draft.findable) await keepDraft(writer, { ...draft, awaited: false, left: !goes })
  if (goes) leadBack(draft)
}
