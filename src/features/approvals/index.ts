export { roomState, RoomStatus } from './roomStates'
