import { defineComponent, h, shallowRef, type Component } from 'vue'
import { showToast } from '@/platform'
import { t } from '@/texts'

/** A layer whose code comes when it is first opened. Where it can't come, the layer says so and closes. */
export function onDemand<T extends Component>(load: () => Promise<{ default: T }>): T {
  const loaded = shallowRef<T>()

  return defineComponent({
    inheritAttrs: false,
    emits: ['close'],
    setup(_, { attrs, emit }) {
      const close = () => emit('close')
      if (!loaded.value) {
        load().then(module => { loaded.value = module.default }, error => {
          console.error('[kit] A layer could not be loaded', error)
          showToast(t('common.loadFailed'))
          close()
        })
      }
      return () => loaded.value && h(loaded.value, { ...attrs, onClose: close })
    },
  }) as unknown as T
}
