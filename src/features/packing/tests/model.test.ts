/*
 * Checks how byProduct groups bags, using one mixed list and comparing the whole result, so order
 * counts too.
 */
import { expect, it } from 'vitest'
import { byProduct, type Bag } from '../model'

const bag = (product: string, lot: string, count: number, tons: number): Bag => ({ product, lot, count, tons })

it('the bags of a product are added up, by lot if there is no other name, and products without bags are left out', () => {
  // 回丝 appears twice: 1 + 3 packs, 45 + 130 = 175. The bag with neither product nor lot vanishes.
  expect(byProduct([bag('回丝', 'W1', 1, 45), bag('', 'B2', 2, 90), bag('50%棉', 'X', 1, 40), bag('回丝', 'W2', 3, 130), bag('', '', 1, 44)]))
    .toEqual([bag('回丝', '', 4, 175), bag('B2', '', 2, 90), bag('50%棉', '', 1, 40)])
})
