import { shallowReactive } from 'vue'

interface Question {
  title?: string
  text?: string
  options: readonly string[]
  /** The place of the option that holds now. */
  present?: number
  /** Without it the user can only take note. */
  cancel?: string
}

interface OpenQuestion extends Question {
  key: symbol
  form: 'dialog' | 'sheet'
  /** The place of the chosen option; nothing when the user cancelled. */
  answer: (option?: number) => void
}

export const questions = shallowReactive<OpenQuestion[]>([])

/** Puts a question in the user's way; true for yes. */
export const askUser = async ({ yes, no, ...words }: { title?: string, text: string, yes: string, no?: string }) =>
  await ask('dialog', { ...words, options: [yes], cancel: no }) === 0

/** Offers a few actions; gives the place of the chosen one, nothing when the user cancelled. */
export const chooseAction = (choice: { title?: string, options: readonly string[], present?: number, cancel: string }) =>
  ask('sheet', choice)

/** Takes away what nobody can answer any more, as if he had cancelled. */
export const dropQuestions = () => { for (const question of [...questions]) question.answer() }

function ask(form: OpenQuestion['form'], question: Question) {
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
  })
}
