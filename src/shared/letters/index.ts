export { default as AnsweredCard } from './AnsweredCard.vue'
export { default as AnswerText } from './AnswerText.vue'
export { privacyOf, readLetter } from './letter'
