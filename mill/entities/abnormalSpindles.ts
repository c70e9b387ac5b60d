import { endpoints, refuse, type SignedInCall } from '../endpoints'
import { abnormalOn } from './floor/spindles'
import { shiftAsked, shiftOf } from './shifts'
import { framesAsked } from './work'

const frameAsked = (call: SignedInCall) =>
  framesAsked(call).find(({ machineNo }) => machineNo === call.query.machineNum) ?? refuse('未找到该机台')

/** As many as the page for three shifts has room for. */
const most = 10

export default endpoints({
  /** The spindles of one kind on a frame. */
  'GET mesmultidata/worktable/{jobType}/backward/ding/rank': call =>
    [{ type: 0, backwardDingRanks: abnormalOn(call.world, call.query.type, frameAsked(call), shiftAsked(call)) }],

  /** The same beside those of the two shifts before. */
  'GET mesmultidata/worktable/backward/ding/rank': call => [0, 1, 2].map(back => {
    const shift = shiftOf(call.world, shiftAsked(call).number - back)
    return { type: back, backwardDingRanks: abnormalOn(call.world, call.query.type, frameAsked(call), shift).slice(0, most) }
  }),
})
