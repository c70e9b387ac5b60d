import { computed, ref } from 'vue'
import { rpx } from '@/platform'
import type { ScrollHost } from './scrollHost'

/** The distance that the user must pull to start a refresh, in rpx (1/750 of the width of the screen). */
const refreshDistance = 130

/** Refreshes the content when the user pulls it down at its upper end. */
export function usePull(host: ScrollHost) {
  let start: Touch | undefined
  const pulled = ref(0)
  const ready = computed(() => pulled.value >= rpx(refreshDistance))

  return {
    state: computed(() => host.refreshing.value ? 'refreshing' : ready.value ? 'ready' : 'pulling'),
    /** Distance in pixels that the content has moved down. */
    distance: computed(() => host.refreshing.value ? rpx(refreshDistance) : pulled.value),
    // Vue adds handlers whose names end in "Passive" as passive listeners: the page scrolls even while the phone is
    // busy.
    touches: {
      touchstartPassive(event: TouchEvent) {
        start = host.canRefresh() && !host.refreshing.value && isAtTop(event) ? event.touches[0] : undefined
      },
      touchmovePassive({ touches: [finger] }: TouchEvent) {
        if (!start || !finger) return
        const down = finger.clientY - start.clientY
        const aside = Math.abs(finger.clientX - start.clientX)
        if (!pulled.value && down < aside) start = undefined
        else pulled.value = Math.max(0, down) * 0.5
      },
      touchend() {
        start = undefined
        if (ready.value) void host.startPulldownRefresh()
        pulled.value = 0
      },
      touchcancel() {
        start = undefined
        pulled.value = 0
      },
    },
  }
}

/** Whether the touched element and everything around it are scrolled to the top. Returns false for touches in a popup. */
function isAtTop({ target, currentTarget }: TouchEvent) {
  for (let element = target as Element; element !== currentTarget; element = element.parentElement!)
    if (element.scrollTop > 0 || element.getAttribute('role') === 'dialog') return false
  return (currentTarget as Element).scrollTop <= 0
}
