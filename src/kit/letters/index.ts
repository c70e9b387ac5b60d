export { default as AnsweredCard } from './AnsweredCard.vue'
export { default as Letter } from './Letter.vue'
export { default as LetterForm } from './LetterForm.vue'
export type { Answer, LetterRecord, NewLetter } from './letter'
