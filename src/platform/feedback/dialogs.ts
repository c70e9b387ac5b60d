import { shallowReactive } from 'vue'

interface Question {
  title?: string
  text?: string
  options: readonly string[]
  /** The index of the option that applies now, such as the present language. */
  present?: number
  /** The text of the cancel button. Without it the user can only confirm. */
  cancel?: string
  /** When this promise resolves, the question closes as if the user had cancelled it. */
  until?: Promise<unknown>
}

interface OpenQuestion extends Question {
  key: symbol
  form: 'dialog' | 'sheet'
  /** Closes the question with the index of the chosen option, or undefined if the user cancelled. */
  answer: (option?: number) => void
}

export const questions = shallowReactive<OpenQuestion[]>([])

interface YesOrNo extends Pick<Question, 'title' | 'until'> {
  text: string
  yes: string
  no?: string
}

/** Asks the user a question. Resolves with true for yes. */
export const askUser = async ({ yes, no, ...question }: YesOrNo) =>
  await ask('dialog', { ...question, options: [yes], cancel: no }) === 0

/** Offers several actions. Resolves with the index of the chosen one, or undefined if the user cancelled. */
export const chooseAction = (choice: { title?: string, options: readonly string[], present?: number, cancel: string }) =>
  ask('sheet', choice)

/** Cancels all open questions. */
export const dropQuestions = () => { for (const question of [...questions]) question.answer() }

function ask(form: OpenQuestion['form'], { until, ...question }: Question) {
  return new Promise<number | undefined>(resolve => {
    const open: OpenQuestion = {
      ...question,
      form,
      key: Symbol(),
      answer(option) {
        if (questions.includes(open)) questions.splice(questions.indexOf(open), 1)
        resolve(option)
      },
    }
    questions.push(open)
    void until?.then(() => open.answer())
  })
}
