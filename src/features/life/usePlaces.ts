import { computed, shallowRef, type Ref } from 'vue'
import { useSystemStore } from '@/core'
import { useChoice, useLoad, type Choice, type Entry, type Load } from '@/kit'
import { t } from '@/texts'
import { getBuildings, getLocations, getParks, getRooms, getRoomsOf } from './api'

const levels = ['park', 'location', 'building', 'room'] as const
type Level = typeof levels[number]
export type Places = Readonly<Partial<Record<Level, string | null>>>

/** Returns the first level that still has to be chosen. */
export const findOpenLevel = (places: Partial<Record<Level, Choice>>) => levels.find(level => places[level] && !places[level].selected)

interface Options {
  /** What the page was opened with: found by its id or another code of it, else by its name. */
  asked?: Partial<Record<Level, { code?: string, name?: string }>>
  /** Where a form keeps what the user picked. */
  picked?: Ref<Places>
  /** false: a building is chosen right below its park. */
  locations?: boolean
  /** Of these levels the first place is chosen until the user picks another. */
  first?: readonly Level[]
  /** All places of a level can stand for one: to look for something. */
  all?: boolean
}

/**
 * A park, a location in it, a building and a room: each is offered once those above are chosen.
 *
 *     const places = usePlaces()      <ChoiceField v-for … :choice="places.park" />      places.room.selected is its code
 */
export function usePlaces({
  asked = {},
  picked = shallowRef<Places>({}),
  locations: hasLocations = true,
  first = [],
  all,
}: Options = {}): Record<Level, Choice> {
  const choose = (level: Level, source: Load<readonly (Entry & { codes?: readonly string[] })[]>) => {
    const above = levels.slice(0, levels.indexOf(level))
    const { code, name } = asked[level] ?? {}
    return useChoice(() => all ? [{ value: '', label: t('repair_module.all') }, ...source.data] : source.data, {
      source,
      // Once he has picked another place above, what was asked for lies elsewhere.
      initial() {
        const asked = above.some(level => picked.value[level]) ? undefined
          : source.data.find(({ value, codes }) => value === code || (!!code && codes?.includes(code)))
            ?? source.data.find(({ label }) => label === name)
        return (asked ?? (first.includes(level) ? source.data[0] : undefined))?.value ?? (all ? '' : null)
      },
      picked: computed({
        get: () => picked.value[level] ?? null,
        set: value => { picked.value = { ...Object.fromEntries(above.map(level => [level, picked.value[level]])), [level]: value } },
      }),
    })
  }

  const park = choose('park', useLoad({ load: getParks, empty: [], lasting: true }))
  const location = choose('location', useLoad({ key: () => hasLocations && park.selected, load: getLocations, empty: [], lasting: true }))
  const building = choose('building', useLoad({
    key: () => park.selected && (!hasLocations || location.selected) && [park.selected, location.selected ?? undefined] as const,
    load: getBuildings, empty: [], lasting: true,
  }))
  const room = choose('room', useLoad({
    key: () => building.selected && { park: park.selected!, location: location.selected, building: building.selected },
    load: ({ park, location, building }) => location ? getRooms([park, location, building]) : getRoomsOf(building),
    empty: [], lasting: true,
  }))
  return { park, location, building, room }
}

/** What finds the user's own park among all. */
export function useOwnPark() {
  const { parkCode: code, parkName: name } = useSystemStore().sessionInfo ?? {}
  return { code, name }
}
