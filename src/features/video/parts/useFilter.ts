/*
 * Turns what the user picks in the search into the fields of a request. Three rows take their
 * entries from loaded options and two have fixed ones, and in each row the empty value stands for
 * no restriction. `params` is derived from the keyword and the selected values, so a pick in one
 * of the rows changes it at once, while `chosen` reads the same rows to list what can be removed.
 */
import { computed } from 'vue'
import { formatDateTime } from '@/core'
import { processText, useTabs, useLoad, type Entry, type Search } from '@/kit'
import { now } from '@/platform'
import { asSent, t } from '@/texts'
import { getBrands, getProcesses, getTypes, type Filter } from '../api'

/**
 * The filters for videos and collections. They are reset when the user closes the search, since filters that the user
 * can't see would hide videos.
 */
export function useFilter(search: Search) {
  const of = () => search.isOpen
  const options = useLoad({
    key: of,
    load: async () => {
      // The three requests run at the same time. If one of them fails, the whole load fails and
      // none of the lists is filled.
      const [processes, types, brands] = await Promise.all([getProcesses(), getTypes(), getBrands()])
      return { processes, types, brands }
    },
    empty: { processes: [], types: [], brands: [] },
    lasting: true,
  })
  // The entries come as a function, since the loaded options are still empty at the time of this
  // call.
  const choose = (entries: () => readonly Entry[]) => useTabs(() => [{ value: '', label: t('all') }, ...entries()], { of })
  const entriesOf = (sent: readonly string[]) => sent.map(value => ({ value, label: processText(value)! }))
  const process = choose(() => entriesOf(options.data.processes))
  const type = choose(() => entriesOf(options.data.types))
  const brand = choose(() => entriesOf(options.data.brands))
  const device = choose(() => [
    { value: asSent('主机'), label: t('video_module.mainMachine') },
    { value: asSent('辅机'), label: t('video_module.auxiliaryMachine') },
  ])
  // The value is the number as text, which `params` turns back with `Number`. The empty value
  // becomes 0, for which `daysBefore` adds no period.
  const days = choose(() => [7, 15, 30].map(n => ({ value: String(n), label: t('video_module.latestDays', { n }) })))

  const params = computed((): Filter => {
    const asked = {
      name: search.keyword,
      workProcedureName: process.selected,
      deviceName: device.selected,
      videoTypeName: type.selected,
      videoBrandName: brand.selected,
      ...daysBefore(Number(days.selected)),
    }
    // Leaves out empty values, so that an unused filter isn't sent as an empty field. With no
    // keyword and nothing selected the result is `{}`.
    return Object.fromEntries(Object.entries(asked).filter((entry): entry is [string, string] => !!entry[1]))
  })

  const rows = [
    { label: t('alarm_module.process'), choice: process },
    { label: t('video_module.device'), choice: device },
    { label: t('video_module.type'), choice: type },
    { label: t('inventory_statistics_module.brand'), choice: brand },
    { label: t('home_warning.time'), choice: days },
  ]
  return {
    get params() { return params.value },
    // The keyword counts here too, so this can be true while `chosen` is empty.
    get isNarrowed() { return Object.keys(params.value).length > 0 },
    rows,
    /** The active filters, each with a function that removes it. */
    get chosen() {
      return rows.filter(({ choice }) => choice.selected).map(({ label, choice }) => ({
        label,
        value: choice.entries.find(({ value }) => value === choice.selected)!.label,
        drop: () => choice.pick(''),
      }))
    },
  }
}

/** Returns the period of the last `days` days, including today. */
function daysBefore(days: number) {
  if (!days) return {}
  const first = now()
  // Today is one of the days, hence the + 1. For 7 days on 10 June this gives 10 - 7 + 1 = 4, so
  // the period runs from 4 to 10 June. `setDate` also accepts 0 and less and goes back into the
  // previous month.
  first.setDate(first.getDate() - days + 1)
  return { startTime: `${formatDateTime(first, 'yyyy-MM-dd')} 00:00:00`, endTime: `${formatDateTime(now(), 'yyyy-MM-dd')} 23:59:59` }
}
