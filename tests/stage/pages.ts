import { definePage } from '@/core'

/** A few pages that only open each other. */
export const home = definePage('mod/main/home', {
  title: { text: '首页' },
  load: () => import('./Home.vue'),
  entry: true,
})

export const list = definePage<'shift'>('list', {
  title: { text: '维修接单区' },
  load: () => import('./List.vue'),
})

export const detail = definePage<'row', string>('detail', {
  title: { text: '维修接单详情' },
  load: () => import('./Detail.vue'),
})

/** A page that fails to draw at first. */
export const broken = definePage<'where'>('broken', {
  title: { text: '设备效率' },
  load: () => import('./Broken.vue'),
})

let hasBroken = false

export function breakOnce() {
  if (hasBroken) return
  hasBroken = true
  throw new TypeError('machines is undefined')
}
