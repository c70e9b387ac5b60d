import type { Failure } from '@/core'
import { t } from '@/texts'
import { extend } from './extend'
import type { Load } from './loader'
import type { Choice } from './useChoice'

/** The shift, day, month or year whose figures a page shows. */
export interface Period<Params = unknown> extends Choice {
  /** The chosen entry as text, or the reason why there is none. */
  readonly label: string
  /** The parameters for requests; null while no period is chosen. */
  readonly params: Params
  /** Whether the user can't choose another period. */
  readonly fixed: boolean
}

export interface Asked {
  /**
   * The start of the shift, day, month or year for which the page was opened. It is always offered, even outside the
   * usual range.
   */
  asked?: string
  /** The user can't choose another period. The one in `asked` then stays when the next one begins. */
  fixed?: boolean
  /** With `false`, no period is chosen until the user picks one or `asked` names one. */
  fallback?: boolean
  /** Keeps the period when the next one begins, for forms. By default a page with the running period goes on with the next one. */
  stays?: boolean
}

export function createPeriod<Params>(choice: Choice, paramsOf: (selected: string) => Params, fixed = false): Period<Params | null> {
  const chosen = () => choice.entries.find(({ value }) => value === choice.selected)
  return extend(choice, {
    fixed,
    get label() { return chosen()?.label ?? (choice.entries.length && !fixed ? t('pleaseSelect') : whyNone(choice.source)) },
    get params() { return choice.selected === null ? null : paramsOf(choice.selected) },
  })
}

function whyNone(source?: Load<unknown>) {
  if (source?.state === 'ready') return t('schedule.none')
  if (source?.state !== 'failed') return ''
  return (source.error as Failure).rawMessage === 'timeout' ? t('schedule.timedOut') : t('home_common.loadFailed')
}
