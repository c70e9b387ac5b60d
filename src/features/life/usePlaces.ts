import { computed, shallowRef, type Ref } from 'vue'
import { useSystemStore } from '@/core'
import { useChoice, useLoad, type Choice, type Entry, type Load } from '@/kit'
import { t } from '@/texts'
import { getBuildings, getLocations, getParks, getRooms, getRoomsOf } from './api'

export const levels = ['park', 'location', 'building', 'room'] as const
type Level = typeof levels[number]
export type Places = Readonly<Partial<Record<Level, string | null>>>

interface Options {
  /** The places selected at first, which may load later. A place is found by its id or code (`code`), otherwise by its `name`. */
  asked?: Readonly<Partial<Record<Level, { code?: string, name?: string }>>>
  /** Holds the places that the user picks, for example a ref in the draft of a form. */
  picked?: Ref<Places>
  /** False if the buildings belong directly to a park. */
  locations?: boolean
  /** The levels that begin with their first entry selected. */
  first?: readonly Level[]
  /** Adds the entry "All" to each level, for searches. */
  all?: boolean
}

/**
 * Lets the user choose a park, a location in it, a building and a room. Each level is offered once those above it are
 * chosen.
 *
 *     const places = usePlaces()      <ChoiceField v-for … :choice="places.park" />      places.room.selected is the code of the room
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
    return useChoice(() => all ? [{ value: '', label: t('repair_module.all') }, ...source.data] : source.data, {
      source,
      // A place from the page's query no longer applies once the user has changed a level above it.
      initial() {
        const { code, name } = asked[level] ?? {}
        const wanted = above.some(level => picked.value[level]) ? undefined
          : source.data.find(({ value, codes }) => value === code || (!!code && codes?.includes(code)))
            ?? source.data.find(({ label }) => label === name)
        return (wanted ?? (first.includes(level) ? source.data[0] : undefined))?.value ?? (all ? '' : null)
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

/** Lists the chosen places with their labels, and the next level to choose. Levels without a choice are left out. */
export function listPlaces(places: Partial<Record<Level, Choice>>) {
  const labels = {
    park: t('park'),
    location: t('checkOutApplication_module.buildingLocation'),
    building: t('dormitory.building'),
    room: t('repair_module.roomNumber'),
  }
  const rows = levels.flatMap(level => places[level] ? [{ level, label: labels[level], choice: places[level] }] : [])
  return rows.filter((_, place) => !place || rows[place - 1]!.choice.selected)
}

export function useOwnPark() {
  const { parkCode: code, parkName: name } = useSystemStore().sessionInfo ?? {}
  return { code, name }
}
