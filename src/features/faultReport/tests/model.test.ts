/*
 * Checks the rules about equipment that need no page: which phrases and machines belong to a name,
 * and which equipment is preselected for a user's roles. The list under test is built from the
 * processes of the simulated mill plus the fixed equipment, as `getEquipment` does.
 */
import { describe, expect, it } from 'vitest'
import type { RoleCode, SessionInfo } from '@/core'
import { processes } from '@mill/world/machines/processes'
import { canBeReported, phrasesFor } from '@/shared/faults/phrases'
import { hasMachines, otherEquipment, usualEquipment } from '../model'

const all = [...processes.map(({ id, name }) => ({ id, remark: `${name}工序` })), ...otherEquipment]
/**
 * The role name is empty unless given, because it matters just for rows of the table with a
 * `named` pattern.
 */
const role = (roleCode: RoleCode, roleName = '') => ({ roleCode, roleName, systemId: 1 })

it.each([
  ['细纱工序', 'FAULT_DESC', true, true],
  ['末并工序', 'DRAWING_FAULT_DESC', true, true],
  ['清花工序', 'CLEANING_FAULT_DESC', true, true],
  ['打包工序', 'PACKAGE_FAULT_DESC', true, true],
  ['抓棉工序', undefined, true, true],
  ['精梳', 'COMBING_FAULT_DESC', true, true],
  ['空调', 'AIR_CONDITIONING_FAULT_DESC', true, true],
  ['空压机', undefined, false, false],
  ['其他', undefined, false, false],
  ['染色工序', undefined, false, true],
])('the process %s has the phrases %s, can be reported: %s, has machines: %s', (remark, ...expected) => {
  expect([phrasesFor(remark), canBeReported(remark), hasMachines({ remark })]).toEqual(expected)
})

it('the code of a process gives the same phrases as its name', () => {
  for (const { code, name } of processes) expect(phrasesFor(code)).toBe(phrasesFor(`${name}工序`))
})

describe('the preselected equipment of a report', () => {
  // The order of the table decides, not that of the user's roles: 空调 wins although the spinning
  // role comes first. '挡车工' fits neither pattern for BTDCG_USER, so that user gets 尾纱机 through the
  // second role, or nothing without one.
  it.each<[string | undefined, SessionInfo['roleList']]>([
    ['细纱工序', [role('XSWXG_USER')]],
    ['空调', [role('XSWXG_USER'), role('KTWXG_USER')]],
    ['预并工序', [role('BTDCG_USER', '并条挡车工')]],
    ['末并工序', [role('BTDCG_USER', '末并挡车工')]],
    ['尾纱机', [role('BTDCG_USER', '挡车工'), role('CXLDD_USER')]],
    ['清花工序', [role('QHDCG_USER')]],
    [undefined, [role('BTDCG_USER', '挡车工')]],
    [undefined, [role('SUPPORT_ADMIN')]],
  ])('is %s', (remark, roles) => {
    expect(usualEquipment(all, roles)?.remark).toBe(remark)
  })

  it('is empty if the mill has no such machines', () => {
    // The spinning row matches the role, but no equipment fits it, and no later row is tried.
    expect(usualEquipment([{ remark: '络筒工序' }], [role('XSWXG_USER')])).toBeUndefined()
  })
})
