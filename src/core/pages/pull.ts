import { computed, ref } from 'vue'
import { rpx } from '@/platform'
import type { ScrollHost } from './scrollHost'

/** How far the content must come down for a refresh, in rpx. */
const far = 130

/** Pulling the content down at its upper end refreshes it. Gives the handlers of the scroller, and how far it is pulled. */
export function usePull(host: ScrollHost) {
  let start: Touch | undefined
  const pulled = ref(0)
  const ready = computed(() => pulled.value >= rpx(far))

  return {
    state: computed(() => host.refreshing.value ? 'refreshing' : ready.value ? 'ready' : 'pulling'),
    /** Pixels that the content has moved down. */
    distance: computed(() => host.refreshing.value ? rpx(far) : pulled.value),
    // passive, so that a page scrolls at once also while the phone is busy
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
        if (ready.value) host.startPulldownRefresh()
        pulled.value = 0
      },
      touchcancel() {
        start = undefined
        pulled.value = 0
      },
    },
  }
}

/** Neither the page nor anything that scrolls within it has moved, and the finger isn't in a popup. */
function isAtTop({ target, currentTarget }: TouchEvent) {
  for (let element = target as Element; element !== currentTarget; element = element.parentElement!)
    if (element.scrollTop > 0 || element.getAttribute('role') === 'dialog') return false
  return (currentTarget as Element).scrollTop <= 0
}
