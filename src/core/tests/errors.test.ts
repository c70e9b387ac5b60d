/*
 * Checks that `isGone` judges a failure by its message, but only if the failure carries
 * `$apiMeta`.
 */
import { expect, it } from 'vitest'
import { isGone } from '../errors'

/**
 * An empty `$apiMeta` is enough to mark the error as a refusal.
 */
const refusal = (message: string) => Object.assign(new Error(message), { $apiMeta: {} })

it.each([
  ['申请不存在', true],
  ['未找到该保养任务', true],
  ['该帖子已删除', true],
  ['已由王强评分', true],
  ['系统繁忙，请稍后再试', false],
  ['GET task/task/queryTask: 接口不存在', false],
])('the refusal "%s" tells whether the record is gone: %s', (message, isExpected) => {
  expect(isGone(refusal(message))).toBe(isExpected)
  expect(isGone(new Error(message)), 'the back end has refused nothing').toBe(false)
})
