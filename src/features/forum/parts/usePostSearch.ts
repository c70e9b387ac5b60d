import { watch } from 'vue'
import { useAppFacade } from '@/core'
import { useKeyword } from '@/kit'
import { t } from '@/texts'

/** The search field of the forum. After each search, a message shows the keyword. */
export function usePostSearch() {
  const { showToast } = useAppFacade()
  const search = useKeyword('sent')
  watch(() => search.keyword, keyword => { if (keyword) showToast(`${t('forum_module.search.resultPrefix')}${keyword}`) })
  return search
}
