/*
 * Names the user who opens each page for shift notes. The detail page also needs the id of an
 * existing note, which is looked up in the world.
 */
import { notesIn } from '@mill/world/shiftRecords/shiftRecords'
import { personBy } from '@mill/world/people/people'
import { processes } from '@mill/world/machines/processes'
import { recentShifts } from '@mill/world/shifts/shifts'
import type { World } from '@mill/world'
import type { Samples } from '../../../../tests/pages'

/**
 * Goes through recent shifts in the foreman's own factory and process and takes the first note
 * with files. If there is none, reading its id throws.
 */
function withPhoto(world: World) {
  const { factory, post } = personBy(world, 'username', 'zlgdz')!
  const process = processes.find(({ code }) => code === post.process)!
  return { id: recentShifts(world, 7).flatMap(shift => notesIn(world, factory, process, shift)).find(({ files }) => files)!.id }
}

export default {
  'mod/ShiftRecord/ShiftRecordEdit': { user: 'bcwxg' },
  'mod/ShiftRecord/ShiftRecordList': { user: 'zlwxg' },
  'mod/ShiftRecord/ShiftRecordHistory': { user: 'xswxg' },
  'mod/ShiftRecord/ShiftRecordDetail': { user: 'zlgdz', query: withPhoto },
} satisfies Samples
