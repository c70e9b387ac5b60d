import { ref, type Ref } from 'vue'
import { t } from '@/texts'
import { textOf } from './storedDrafts'

/** Values of one record by field, or one value of several records by id. */
type Values<Value> = Readonly<Record<string, Value | undefined>>

/**
 * Puts the user's changes on top of what others have changed meanwhile, for requests that replace a whole record or
 * list. `seen` holds the values as the page showed them. It belongs among the fields of the form's draft.
 *
 *     const track = useMerge({ trackNo, startTime })
 *     read: async () => track.merge({ wanted: form.value, present: await getChange(id), describe: (field, value) => … })
 *
 * `merge` returns the present values with the user's changes. If others have changed the same value, it throws an
 * error that tells the new value. The user has then seen this value and can replace it by sending the form again.
 */
export function useMerge<Value>(initial: Values<Value> = {}) {
  const seen = ref(initial) as Ref<Values<Value>>

  interface Versions {
    /** The values that the user wants; fields that are missing here and in `seen` stay as they are. */
    wanted: Values<Value>
    /** The values as they are now, read just before sending. */
    present: Values<Value>
    /** Writes a value that others have changed, for the error message: "开始时间：12:00". */
    describe: (field: string, value: Value | undefined) => string
  }

  function merge({ wanted, present, describe }: Versions): Values<Value> {
    const isEqual = (one: Values<Value>, other: Values<Value>) => (field: string) => textOf(one[field]) === textOf(other[field])
    const fields = Object.keys({ ...seen.value, ...wanted })
    const changed = fields.filter(field => !isEqual(wanted, seen.value)(field))
    const contradicted = changed.filter(field => !isEqual(present, seen.value)(field) && !isEqual(present, wanted)(field))
    if (contradicted.length) {
      seen.value = { ...seen.value, ...pick(present, contradicted) }
      const values = contradicted.map(field => describe(field, present[field])).join('\n')
      throw new Error(t('sending_module.changedMeanwhile', { values }))
    }
    return { ...present, ...pick(wanted, changed) }
  }

  return { seen, merge }
}

const pick = <Value>(values: Values<Value>, fields: readonly string[]) => Object.fromEntries(fields.map(field => [field, values[field]]))
