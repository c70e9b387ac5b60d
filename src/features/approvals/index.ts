export { roomState } from './roomStates'
