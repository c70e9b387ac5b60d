import { t } from '@/texts'

/** Why a request failed, as the back end tells it. */
export const reasonOf = (error: unknown): string =>
  error instanceof Error && error.message ? error.message : t('common.loadFailed')
