import { watch } from 'vue'
import { useKeyword } from '@/kit'
import { showToast } from '@/platform'
import { t } from '@/texts'

/** The search field of the forum. A note tells which texts it searches. */
export function usePostSearch() {
  const search = useKeyword('sent')
  watch(() => search.keyword, keyword => { if (keyword) showToast(`${t('forum_module.search.resultPrefix')}${keyword}`) })
  return search
}
