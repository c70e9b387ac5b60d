import { describe, expect, test } from 'vitest'
import { knownRoles } from '@/core/session/roles'
import { homeOf, homes, type Card } from '../homes'
import { notice } from '../homes/card'
import { logistics } from '../homes/logistics'
import { checkCodes, isModuleCode, moduleCodes } from '../moduleCodes'
import { sectionIds } from '../sections/ids'
import { sectionOf } from '../sections'

import.meta.glob(['../home.ts', '../../features/*/home.ts'], { eager: true })

const all = [...new Set([...Object.values(homes), logistics])]
const sections = (home: Card[]) => home.map(card => card.section)

describe('the home pages', () => {
  test('list their cards from the top card to the attendance card', () => {
    // The counts reveal a card that was lost by mistake. Adjust them when you add or remove cards.
    expect(all).toHaveLength(55)
    expect(all.flat()).toHaveLength(447)
    for (const home of all) expect(home[0]!.section).toMatch(/^HomeTopSection/)
    const unpunched = all.filter(home => home.at(-1)!.section !== 'HomeCheckInByShift')
    expect(unpunched).toEqual([homes.YQZ_USER, logistics])
  })

  test('use every section, with fold codes that the server knows', () => {
    const used = new Set(all.flatMap(sections))
    expect(sectionIds.filter(id => !used.has(id))).toEqual(['HomeMyLife'])
    const codes = all.flat().flatMap(({ moduleCode = [] }) => typeof moduleCode === 'string' ? moduleCode : Object.values(moduleCode))
    expect(codes.filter(code => !isModuleCode(code))).toEqual([])
    expect(sectionIds.filter(id => !sectionOf(id))).toEqual([])
  })

  test.each([
    ['XSCLEANER_USER', false, homes.XSCLEANER_USER],
    ['XSCLEANER_USER', true, logistics],
    ['XSUPKEEP_USER', true, homes.XSUPKEEP_USER],
    ['SCZG_USER', false, homes.YYCZ_USER],
    ['SUPPORT_ADMIN', false, [notice]],
    ['SUPPORT_ADMIN', true, logistics],
    [null, false, [notice]],
    [null, true, logistics],
  ] as const)('for %s, with dormitories: %s, are right', (role, runsDormitories, home) => {
    expect(homeOf(role, runsDormitories)).toEqual(home)
  })

  test('exist for every role', () => {
    expect(knownRoles.filter(role => homeOf(role, false).length < 2)).toEqual(['SUPPORT_ADMIN'])
  })
})

describe('module codes', () => {
  test('are sent in their order', () => {
    // Adjust the count when you add a code.
    expect([moduleCodes.length, moduleCodes[0], moduleCodes.at(-1)]).toEqual([387, 'DCG_REPAIR_LIST', 'SYZG_FINE_SPINNING_BREAK'])
  })

  test.each([
    [['A_1', 'B_1', 'A_1', 'A_1'], '重复的 module-code: A_1'],
    [['A_1', 'a_1', 'A_1_', 'A', 'A 1'], '不符合命名规范的 module-code: a_1, A_1_, A, A 1'],
  ])('such as %j stop the start', (codes, reason) => {
    expect(() => checkCodes(codes)).toThrow(new RegExp(`${reason}$`))
  })
})
