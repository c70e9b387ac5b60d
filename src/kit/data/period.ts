import type { Failure } from '@/core'
import { t } from '@/texts'
import { extend } from './extend'
import type { Load } from './loader'
import type { Choice } from './useChoice'

/** The stretch of time whose figures a page shows. */
export interface Period<Params = unknown> extends Choice {
  /** The chosen entry as people read it, or why there is none. */
  readonly label: string
  /** What its requests send; null while there is nothing to ask for. */
  readonly params: Params
  /** There are no others to choose. */
  readonly fixed: boolean
}

export interface Asked {
  /** The start of a shift, a day, a month or a year that the page was opened for. It is offered, however long ago or ahead. */
  asked?: string
  /** Only that one, or the newest, can be seen. */
  fixed?: boolean
  /** false: without `asked` none is chosen until the user picks one. */
  fallback?: boolean
}

export function asPeriod<Params>(choice: Choice, paramsOf: (selected: string) => Params, fixed = false): Period<Params | null> {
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
