import { defineComponent, h, shallowRef, type Component } from 'vue'
import { showToast } from '@/platform'
import { t } from '@/texts'

/**
 * Wraps a component that opens over a page, such as a sheet. Its code loads when it first opens. If the code can't be
 * loaded, the user sees a message and the component closes.
 */
export function onDemand<T extends Component>(load: () => Promise<{ default: T }>): T {
  const loaded = shallowRef<T>()

  return defineComponent({
    inheritAttrs: false,
    emits: ['close', 'update:modelValue'],
    setup(_, { attrs, slots, emit }) {
      const close = () => emit('close')
      const update = (isShown: boolean) => emit('update:modelValue', isShown)
      let isAsked = false

      function ask() {
        isAsked = true
        load().then(module => { loaded.value = module.default }, error => {
          console.error('[kit] A layer could not be loaded', error)
          showToast(t('common.loadFailed'))
          isAsked = false
          update(false)
          close()
        })
      }

      return () => {
        // A component with a `v-model` is mounted before it is shown. Its code loads when it is shown.
        const isHidden = attrs.modelValue === false
        if (!loaded.value && !isAsked && !isHidden) ask()
        return loaded.value && h(loaded.value, { ...attrs, onClose: close, 'onUpdate:modelValue': update }, slots)
      }
    },
  }) as unknown as T
}
