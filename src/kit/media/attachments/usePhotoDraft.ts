import { onScopeDispose, watch, type Ref } from 'vue'
import { useSystemStore } from '@/core'
import { records } from '@/platform'
import { draftName, keepFor } from '../../data/useDraft'
import { toLocalItem } from './localItem'
import { entriesOf, type Attachments } from './useAttachments'

/**
 * Keeps the photos of a form as `useDraft` does its text: the camera for the next one may end the app. Films are too
 * large for that.
 */
export function usePhotoDraft(model: Ref<Attachments>, form: string) {
  const system = useSystemStore()
  const storedUnder = draftName(form)
  /** A phone without room for them is no reason to bother its user. */
  const quietly = (work: Promise<unknown>) => void work.catch(error => console.warn('[draft]', error))

  quietly(records.get<(File | string)[]>(storedUnder).then(kept => {
    if (kept?.length && !model.value.length) model.value = kept.map(photo => typeof photo === 'string' ? photo : toLocalItem({ file: photo }))
  }))
  watch(model, () => {
    const photos = entriesOf(model.value).flatMap(entry => {
      if (typeof entry === 'string') return entry
      return entry.type === 0 && entry.fileType !== 'image' ? [] : entry.raw ?? entry.id
    })
    quietly(records.set(storedUnder, photos, keepFor))
  })

  const forget = () => quietly(records.remove(storedUnder))
  onScopeDispose(() => { if (system.sessionInfo) forget() })
  return { forget }
}
