/*
 * Tests which posts' rankings a person may see, and with which one a leader begins. The tables
 * feed short role texts through `roles` into `ownPosts` and `ledPost`. One test joins these rules
 * to the simulated mill: it takes a person of each post, reads the roles from the profile as the
 * app does, and requests the rankings that follow from them.
 */
import { describe, expect, test } from 'vitest'
import type { RoleCode } from '@/core'
import { readSessionInfo } from '@/core/session/info'
import { posts } from '@mill/data/posts'
import { people } from '@mill/world/people/people'
import { profileOf } from '@mill/world/session/accounts'
import { phoneOf } from '@mill/phone'
import { createWorld } from '@mill/world'
import type { RankingKind } from '../api'
import { ledPost, ownPosts } from '../model/posts'

/**
 * "BTDCG:末并挡车工" becomes the code `BTDCG_USER` with that name; without a colon the name is empty,
 * which matters where the name alone tells the post.
 */
const roles = (text: string) => text.split(' ').map(part => {
  const [roleCode = '', roleName = ''] = part.split(':')
  return { roleCode: `${roleCode}_USER` as RoleCode, roleName, systemId: 1 }
})

describe('the posts that a worker can compare', () => {
  // The result depends on the ranking as well as the role, and its order counts. A leading role
  // beside a worker's one, as in "YZBZ XSDCG", leaves no own posts.
  test.each<[string, RankingKind, string]>([
    ['XSDCG', 'repair', '细纱挡车工'],
    ['XSDCG', 'complete', '细纱维修工 电气维修工'],
    ['XSDCG', 'grab', ''],
    ['CPDBG', 'complete', '自络维修工 电气维修工'],
    ['BTDCG:末并挡车工', 'repair', '末并挡车工'],
    ['BTDCG', 'repair', ''],
    ['BTDCG', 'complete', '并粗维修工 电气维修工'],
    ['BTDCG', 'grab', ''],
    ['JBCZZ', 'repair', '预并挡车工 条卷挡车工 精梳挡车工'],
    ['QSLZZ', 'grab', '清梳联维修工 并粗维修工 电气维修工'],
    ['XSGDZ', 'repair', '细纱维修工'],
    ['DQWXG', 'grab', '电气维修工'],
    ['YZBZ XSDCG', 'repair', ''],
  ])('for the roles %s in the ranking "%s" are: %s', (holds, kind, posts) => {
    expect(ownPosts(roles(holds), kind).join(' ')).toBe(posts)
  })
})

test('the mill ranks all posts that a worker can compare, and the worker in the own one', async () => {
  const world = createWorld({ start: '2025-06-18 14:20:00' })
  const shift = { planStartTimeX: '2025-06-18 10:00:00', planEndTimeX: '2025-06-18 22:00:00' }
  // Names are collected first, so a failure lists all posts concerned at once.
  const missing: string[] = []
  for (const post of posts) {
    const person = people(world).find(one => one.post === post)!
    const { roleList } = readSessionInfo(profileOf(person))
    const ranked = await Promise.all(ownPosts(roleList, 'repair').map(postName =>
      phoneOf(world, person.username).get<{ jobNumber: string }[]>('admin/mesMaintenanceTask/getRepairStatRank', { ...shift, postName })))
    // Posts without a ranking and posts that lead are exempt from finding themselves in it.
    if (ranked.length && !post.leads && !ranked.flat().some(({ jobNumber }) => jobNumber === person.workCode)) missing.push(post.name)
  }
  expect(missing).toEqual([])
})

// With several roles the first doesn't simply win: `BCCOACH` decides beside `YZBZ`, but `XSGDZ`
// decides beside `ELEFOREMAN`.
test.each<[string, RankingKind, string]>([
  ['YZBZ', 'repair', '细纱挡车工'],
  ['YZBZ', 'maintenancRepair', '细纱维修工'],
  ['YZBZ BCCOACH', 'repair', '粗纱挡车工'],
  ['ZLGDZ', 'complete', '自络维修工'],
  ['ELEFOREMAN', 'repair', '细纱挡车工'],
  ['ELEFOREMAN', 'grab', '电气维修工'],
  ['XSGDZ ELEFOREMAN', 'grab', '细纱维修工'],
  ['ZLGDZ QSLJL', 'maintenancRepair', '清梳联维修工'],
])('the roles %s begin the ranking "%s" with %s', (holds, kind, post) => {
  expect(ledPost(roles(holds), kind)).toBe(post)
})
