import { definePage, invokeTo, navigateTo, usePageQuery, usePageResult } from '..'

declare const load: () => Promise<never>

const task = definePage<'taskId' | 'scene'>('task', { title: { text: '任务' }, load })
const picker = definePage<'factoryCode', { userId: number }>('picker', { title: { text: '选人' }, load })
const plain = definePage('plain', { title: { text: '' }, load })

/** Never runs. The compiler must report an error on each marked line. */
export async function misuse() {
  navigateTo(task, { taskId: 7, scene: null })
  navigateTo(plain)

  // @ts-expect-error a misspelt key
  navigateTo(task, { taskID: 7 })
  // @ts-expect-error a page without keys
  navigateTo(plain, { taskId: 7 })
  // @ts-expect-error a value that an address can't hold
  navigateTo(task, { taskId: { id: 7 } })
  // @ts-expect-error a misspelt key on the page's own side
  void usePageQuery(task).taskid

  const person: { userId: number } = await invokeTo(picker, { factoryCode: 'F1' }, { any: 'data' })
  usePageResult(picker).finishPage(person)
  // @ts-expect-error another result than the opener expects
  usePageResult(picker).finishPage({ name: '' })
}
