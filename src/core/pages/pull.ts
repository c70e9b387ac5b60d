import { computed, ref } from 'vue'
import { rpx } from '@/platform'
import type { ScrollHost } from './scrollHost'

/** Distance in rpx that starts a refresh. */
const far = 130

/** Refreshes when the content is pulled down at its upper end. Returns the touch handlers and the distance. */
export function usePull(host: ScrollHost) {
  let start: Touch | undefined
  const pulled = ref(0)
  const ready = computed(() => pulled.value >= rpx(far))

  return {
    state: computed(() => host.refreshing.value ? 'refreshing' : ready.value ? 'ready' : 'pulling'),
    /** Distance in pixels that the content has moved down. */
    distance: computed(() => host.refreshing.value ? rpx(far) : pulled.value),
    // Passive handlers let the page scroll even while the phone is busy.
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

/** Whether neither the page nor anything within it has scrolled. Touches in a popup don't count. */
function isAtTop({ target, currentTarget }: TouchEvent) {
  for (let element = target as Element; element !== currentTarget; element = element.parentElement!)
    if (element.scrollTop > 0 || element.getAttribute('role') === 'dialog') return false
  return (currentTarget as Element).scrollTop <= 0
}
