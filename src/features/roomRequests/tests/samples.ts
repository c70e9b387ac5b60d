/*
 * Names a user for each room request page, with a query where needed: `source` 1 opens requests to
 * move in, 3 those to change rooms.
 */
import type { Samples } from '../../../../tests/pages'

export default {
  'mod/mylife/checkIn': { user: 'new' },
  'mod/mylife/checkOut': { user: 'xswxg' },
  'mod/mylife/changeRoom': { user: 'sczg', query: { parkId: '2' } },
  'mod/mylife/checkInHistory': { user: 'new' },
  'mod/mylife/checkOutHistory': { user: 'xswxg' },
  'mod/mylife/changeRoomHistory': { user: 'xswxg' },
  'mod/HQGLY/application/appliRoomList': { user: 'hqgly', query: { source: '1' } },
  'mod/HQGLY/application/applicationRoom': { user: 'hqgly_room', query: { source: '3' }, hasEmptyColumns: true },
} satisfies Samples
