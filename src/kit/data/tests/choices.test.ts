/*
 * Checks which entries are selected at first, after a pick and after the offered entries or the
 * `of` value change. The composables run inside `inPage`, and most tests replace the value of a
 * shallow ref to change what is offered. Selections are read from the returned objects each time,
 * since they follow these changes.
 */
import { expect, it, vi } from 'vitest'
import { nextTick, shallowRef } from 'vue'
import { useChoice, useTabs } from '../useChoice'
import { useChoices } from '../useChoices'
import { inPage } from './inPage'

/**
 * Vitest moves `vi.mock` above the imports, so the mock function has to be created in `vi.hoisted`
 * to exist when the factory uses it.
 */
const told = vi.hoisted(() => vi.fn())
// Only `showToast` is replaced, and the rest of the platform module stays real.
vi.mock('@/platform', async original => ({ ...await original<object>(), showToast: told }))
vi.mock('@/core', () => ({ useOpenPage: () => ({}) }))

const entriesOf = (...machines: string[]) => machines.map(value => ({ value, label: value }))

it('the comparison begins with the requested choices, else with the first ones, which the user\'s first choice replaces', () => {
  const offered = shallowRef(entriesOf())
  const [[frames, asked]] = inPage(
    () => [useChoices(() => offered.value, { most: 2 }), useChoices(() => offered.value, { most: 2, asked: ['3'] })] as const,
  )
  expect(frames.selected).toEqual([])
  offered.value = entriesOf('1', '2', '3')
  // Without a request the first two entries fill the limit, while a request for one entry isn't
  // filled up to two.
  expect([frames.selected, asked.selected]).toEqual([['1', '2'], ['3']])

  // With 3 already selected, 2 reaches the limit, so 1 is refused with a message and the selection
  // stays.
  asked.pick('2')
  asked.pick('1')
  expect(asked.selected).toEqual(['2', '3'])
  expect(told).toHaveBeenCalledWith('最多选择2个机台')

  // The preselected 1 and 2 don't count towards the limit here: 3 replaces both, and 2 then joins
  // it.
  frames.pick('3')
  frames.pick('2')
  expect(frames.selected).toEqual(['2', '3'])
})

it('an empty choice of the user stays empty until the options change', () => {
  const offered = shallowRef(entriesOf('1', '2'))
  const [frames] = inPage(() => useChoices(() => offered.value, { most: 1 }))
  // Picking a selected entry removes it, and the first entry doesn't fill the gap.
  frames.pick('1')
  expect(frames.selected).toEqual([])
  offered.value = entriesOf('7', '8')
  expect(frames.selected).toEqual(['7'])
})

it('a comparison begins anew for another process, even if its machines have the same numbers', () => {
  const process = shallowRef('winding')
  // The entries have equal values for both processes, so only `of` can tell that the selection
  // must start again.
  const [frames] = inPage(() => useChoices(() => entriesOf('1', '2', '3'), { most: 2, of: () => process.value }))
  frames.pick('1')
  expect(frames.selected).toEqual(['2'])
  process.value = 'carding'
  expect(frames.selected).toEqual(['1', '2'])
})

it('tabs begin with the first entry and fields with none, and requested values win over both', () => {
  const offered = shallowRef(entriesOf())
  const [choices] = inPage(() => [
    useTabs(() => offered.value),
    useChoice(() => offered.value),
    useChoice(() => offered.value, { initial: () => '2' }),
    useTabs(() => offered.value, { asked: '2' }),
    useTabs(() => offered.value, { asked: '9' }),
  ])
  // Reads the selections anew at each call, before and after the entries arrive.
  const selected = () => choices.map(choice => choice.selected)
  expect(selected()).toEqual([null, null, null, null, null])
  offered.value = entriesOf('1', '2')
  // The requested 9 isn't offered, and this tab stays without a selection instead of falling back
  // to 1.
  expect(selected()).toEqual(['1', null, '2', '2', null])
})

it('the choices begin anew for another shift', () => {
  const shift = shallowRef('morning')
  const [frame] = inPage(() => useTabs(() => entriesOf('1', '2'), { of: () => shift.value }))
  frame.pick('2')
  expect(frame.selected).toBe('2')
  shift.value = 'night'
  expect(frame.selected).toBe('1')
})

it('the entry shown first stays while others join the list, also after a reset', async () => {
  const [offered, shift] = [shallowRef(entriesOf('4', '7')), shallowRef('morning')]
  const [frame] = inPage(() => useTabs(() => offered.value, { of: () => shift.value, stays: true }))
  // Puts a new entry in front, where it would become the first choice without `stays`. The tick
  // lets pending watchers run before the selection is read.
  const join = async (machine: string) => {
    offered.value = [...entriesOf(machine), ...offered.value]
    await nextTick()
    return frame.selected
  }
  expect(await join('3')).toBe('4')
  shift.value = 'night'
  await nextTick()
  // The reset selects 3, by now the first entry, and that one stays when 2 goes in front. The
  // array reads the selection before `join` changes the list.
  expect([frame.selected, await join('2')]).toEqual(['3', '3'])
  shift.value = 'morning'
  offered.value = entriesOf('3', '4')
  await nextTick()
  expect(await join('1')).toBe('3')
})
