import type { Failure } from '@/core'
import { t } from '@/texts'
import type { Load } from './loader'
import { extendChoice, type Choice } from './useChoice'

/** The stretch of time whose figures a page shows. */
export interface Period<Params = unknown> extends Choice {
  /** The chosen entry as people read it, or why there is none. */
  readonly label: string
  /** What its requests send; null while there is nothing to ask for. */
  readonly params: Params
}

export const asPeriod = <Params>(choice: Choice, paramsOf: (selected: string) => Params): Period<Params | null> => extendChoice(choice, {
  get label() {
    const entry = choice.entries.find(({ value }) => value === choice.selected)
    return entry?.label ?? (choice.entries.length ? t('pleaseSelect') : whyNone(choice.source))
  },
  get params() { return choice.selected === null ? null : paramsOf(choice.selected) },
})

function whyNone(source?: Load<unknown>) {
  if (source?.state === 'ready') return t('schedule.none')
  if (source?.state !== 'failed') return ''
  return (source.error as Failure).rawMessage === 'timeout' ? t('schedule.timedOut') : t('home_common.loadFailed')
}
