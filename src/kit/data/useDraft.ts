import { onScopeDispose, ref, watch } from 'vue'
import { useSystemStore } from '@/core'
import { now, storage } from '@/platform'

interface Draft { text: string, until: number }

/** Milliseconds from the last change on. */
export const keepFor = 3600_000

export const draftName = (form: string) => `draft:${useSystemStore().sessionInfo?.userId}:${form}`

/**
 * A text of a form that is there again when the phone has ended the app meanwhile, as small ones do to run the camera,
 * or when the user had to sign in anew. Who leaves the form by himself is done with it, and so is who has sent it.
 */
export function useDraft(form: string) {
  const system = useSystemStore()
  const storedUnder = draftName(form)

  const kept = storage.get<Draft>(storedUnder)
  const text = ref(kept && kept.until > now().getTime() ? kept.text : '')
  watch(text, typed => { storage.set(storedUnder, { text: typed, until: now().getTime() + keepFor }) })
  const forget = () => storage.remove(storedUnder)
  onScopeDispose(() => { if (system.sessionInfo) forget() })
  return { text, forget }
}
