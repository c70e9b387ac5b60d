/*
 * Checks the tables of home cards against the section ids, the registered components and the known
 * fold codes. A mistake in these tables would otherwise show only to users of the role concerned,
 * so the totals and the order of the cards are fixed here as well.
 */
import { describe, expect, test } from 'vitest'
import { knownRoles } from '@/core/session/roles'
import { homeOf, homes } from '../homes'
import { logistics } from '../homes/logistics'
import { checkCodes, isModuleCode, moduleCodes } from '../moduleCodes'
import { sectionIds } from '../sections/ids'
import { sectionOf } from '../sections'

// Loading these modules registers their components. Without it, `sectionOf` would find none of
// them.
import.meta.glob(['../home.ts', '../../features/*/home.ts'], { eager: true })

/**
 * The Set compares arrays by identity, so a home shared by several roles counts once in the
 * totals.
 */
const all = [...new Set([...Object.values(homes), logistics])]
const onAllHomes = ['HomeNotification', 'HomeCheckInByShift', 'HomeMyLife']
const sectionsOf = (...user: Parameters<typeof homeOf>) => homeOf(...user).map(card => card.section)

describe('the home pages', () => {
  test('begin with the top card and the newest notice, and end with attendance and life', () => {
    // The totals reveal a card that was lost by mistake.
    expect(all, 'homes: change the total if you added or removed one').toHaveLength(55)
    expect(all.flat(), 'cards of all homes: change the total if you added or removed some').toHaveLength(373)
    for (const role of knownRoles.filter(role => homes[role])) {
      const [top, notice, ...others] = sectionsOf(role, false)
      expect([top, notice]).toEqual([expect.stringMatching(/^HomeTopSection/), 'HomeNotification'])
      // The home of `YQZ_USER` has no attendance card, so just its last card is compared.
      expect(others.slice(role === 'YQZ_USER' ? -1 : -2)).toEqual([...role === 'YQZ_USER' ? [] : ['HomeCheckInByShift'], 'HomeMyLife'])
    }
  })

  test('use every section, with fold codes that the server knows', () => {
    const used = new Set([...knownRoles.flatMap(role => sectionsOf(role, false)), ...sectionsOf(null, true)])
    expect(sectionIds.filter(id => !used.has(id)), 'ids to add to a home in homes/').toEqual([])
    // A card may have no fold code, a single one, or an object with several; all three forms
    // become one flat list.
    const codes = all.flat().flatMap(({ moduleCode = [] }) => typeof moduleCode === 'string' ? moduleCode : Object.values(moduleCode))
    expect(codes.filter(code => !isModuleCode(code)), 'codes to add to moduleCodes.ts').toEqual([])
    expect(sectionIds.filter(id => !sectionOf(id)), 'ids to register in the home.ts of a feature').toEqual([])
  })

  // The right to dormitories replaces the cleaner's home by `logistics`, but leaves that of
  // `XSUPKEEP_USER` as it is. Without a role or a home of its own, a user without that right gets
  // no cards.
  test.each([
    ['XSCLEANER_USER', false, homes.XSCLEANER_USER],
    ['XSCLEANER_USER', true, logistics],
    ['XSUPKEEP_USER', true, homes.XSUPKEEP_USER],
    ['SCZG_USER', false, homes.YYCZ_USER],
    ['SUPPORT_ADMIN', false, []],
    ['SUPPORT_ADMIN', true, logistics],
    [null, false, []],
    [null, true, logistics],
  ] as const)('for %s, with dormitories: %s, are right', (role, runsDormitories, home) => {
    expect(homeOf(role, runsDormitories).filter(({ section }) => !onAllHomes.includes(section))).toEqual(home)
  })

  test('exist for every role', () => {
    expect(knownRoles.filter(role => !homes[role])).toEqual(['SUPPORT_ADMIN'])
  })
})

describe('module codes', () => {
  test('are sent in their order', () => {
    expect(moduleCodes, 'codes: change the total if you added some').toHaveLength(387)
    expect([moduleCodes[0], moduleCodes.at(-1)]).toEqual(['DCG_REPAIR_LIST', 'SYZG_FINE_SPINNING_BREAK'])
  })

  // A code that occurs three times is named once. Lower case, a final underscore, a missing
  // underscore and a space each break the naming rule.
  test.each([
    [['A_1', 'B_1', 'A_1', 'A_1'], '重复的 module-code: A_1'],
    [['A_1', 'a_1', 'A_1_', 'A', 'A 1'], '不符合命名规范的 module-code: a_1, A_1_, A, A 1'],
  ])('such as %j stop the start', (codes, reason) => {
    expect(() => checkCodes(codes)).toThrow(new RegExp(`${reason}$`))
  })
})
