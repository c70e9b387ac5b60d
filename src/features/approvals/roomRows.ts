/*
 * Turns the record of a dormitory room request into the cards that show it. `readRoomRequest`
 * reads what the back end sends, and `checkIn`, `checkOut` or `roomChange` then lays the result
 * out as sections of rows. All three take their row builders from `rowsOf`, which binds them to
 * one record, so a layout only pairs labels with field names. The order in a layout is the order
 * of the returned rows.
 */
import { dateOnly, fileIds, filledText, formatDateTime, record, text, time, type Read } from '@/core'
import type { InfoRow } from '@/kit'
import { readForm } from '@/shared/approval'
import { t, type TextKey } from '@/texts'

/** A request for a dormitory room: to move in, to move out or to change the room. */
export const readRoomRequest = record({
  ...readForm.fields,
  applyAttachIds: fileIds, applyDesc: text, applyEndDate: dateOnly, applyIsSingle: text, applyStartDate: dateOnly,
  approvalStatus: text, buildingLocation: text, changeReason: text, changeStartDate: dateOnly, checkInTypeStr: text,
  contactPhone: text, createTime: time, deptName: text, endDate: dateOnly, expectTime: time, handleBy: text,
  handleTime: time, isSingle: text, meterBalance: text, normalAttach: fileIds, parkName: text, phone: text,
  postName: text, roomName: text, roomType: text, sex: filledText, startDate: dateOnly, userAvatar: text,
})
export type RoomRequest = Read<typeof readRoomRequest>
/**
 * The fields that a row may show. A misspelt name fails the type check, and `root` is excluded, so
 * the builders can't be asked for it.
 */
type Name = Exclude<keyof RoomRequest, 'root'>

/** A card with rows about a dormitory request. */
interface Section { title?: TextKey, rows: InfoRow[] }

/**
 * Inside this function and the layouts, `text` builds a row and hides the imported reader `text`.
 * `place` is a finished array and not a function, so the layouts spread it.
 */
const rowsOf = (record: RoomRequest) => {
  const text = (label: TextKey, name: Name): InfoRow => ({ label: t(label), value: record[name] })
  return {
    text,
    // Cuts the value down to its date. This matters for `expectTime`, which is read with `time`
    // and not with `dateOnly`.
    day: (label: TextKey, name: Name): InfoRow => ({ label: t(label), value: formatDateTime(record[name], 'yyyy-MM-dd') }),
    // Only the code '1' gives the text for a single stay. Any other value gives the text for a
    // couple.
    stay: (label: TextKey, name: Name): InfoRow => ({
      label: t(label),
      value: t(record[name] === '1' ? 'checkInApplication_module.singleStay' : 'checkInApplication_module.coupleStay'),
    }),
    // Passes the ids as `files` instead of `value`, so it suits only fields read with `fileIds`:
    // `applyAttachIds` and `normalAttach`.
    files: (label: TextKey, name: Name): InfoRow => ({ label: t(label), files: record[name] }),
    place: [
      text('checkOutApplication_module.buildingLocation', 'buildingLocation'),
      text('checkOutApplication_module.roomNumber', 'roomName'),
    ],
  }
}

/**
 * Decides whether the row with the marriage certificate shows. It takes the code and not the
 * record, because a check-in tests `isSingle` and a room change tests `applyIsSingle`.
 */
const isCouple = (stay: string | undefined) => stay === '2'

function checkIn(record: RoomRequest): Section[] {
  const { text, day, stay, files, place } = rowsOf(record)
  // A use that contains 差旅 (business travel) has an end: the rows for `applyEndDate` and `endDate`
  // take their `show` from this.
  const isJourney = record.checkInTypeStr?.includes('差旅')
  return [{
    rows: [
      { ...day('room_request.plannedStart', 'applyStartDate'), main: true },
      { ...day('room_request.plannedEnd', 'applyEndDate'), main: true, show: isJourney },
      text('room_request.use', 'checkInTypeStr'),
      stay('checkInApplication_module.checkInType', 'isSingle'),
      text('room_request.reason', 'applyDesc'),
      text('park', 'parkName'),
      ...place,
      text('home_module.department', 'deptName'),
      text('home_module.position', 'postName'),
      text('home_module.phoneNumber', 'contactPhone'),
      text('room_request.start', 'startDate'),
      text('room_request.checkInHandled', 'handleTime'),
      text('room_request.checkInHandler', 'handleBy'),
      { ...files('room_request.marriageCertificate', 'applyAttachIds'), show: isCouple(record.isSingle) },
      files('attachments', 'normalAttach'),
      { ...text('room_request.end', 'endDate'), show: isJourney },
    ],
  }]
}

/**
 * Unlike in `checkIn`, no row here depends on the use or on the kind of stay. `endDate` is
 * labelled as the day on which the person left.
 */
function checkOut(record: RoomRequest): Section[] {
  const { text, day, stay, files, place } = rowsOf(record)
  return [{
    rows: [
      { ...day('room_request.plannedLeave', 'expectTime'), main: true },
      text('room_request.use', 'checkInTypeStr'),
      stay('checkInApplication_module.checkInType', 'isSingle'),
      text('room_request.reason', 'applyDesc'),
      text('park', 'parkName'),
      ...place,
      text('checkInApplication_module.roomType', 'roomType'),
      text('home_module.department', 'deptName'),
      text('home_module.position', 'postName'),
      text('home_module.phoneNumber', 'contactPhone'),
      text('room_request.balance', 'meterBalance'),
      text('room_request.stayStart', 'startDate'),
      text('room_request.left', 'endDate'),
      text('room_request.checkOutHandled', 'handleTime'),
      text('room_request.checkOutHandler', 'handleBy'),
      files('attachments', 'normalAttach'),
    ],
  }]
}

/**
 * Splits the record into the wanted stay and the current one. With `applyIsSingle` '2' and
 * `isSingle` '1', the first card tells of a couple and asks for the certificate, while the second
 * still tells of a single stay. The phone number comes from `phone` here, not from `contactPhone`
 * as in the other two layouts.
 */
function roomChange(record: RoomRequest): Section[] {
  const { text, day, stay, files, place } = rowsOf(record)
  return [
    {
      title: 'room_request.wanted',
      rows: [
        { ...day('room_request.plannedChange', 'applyStartDate'), main: true },
        stay('room_request.wantedType', 'applyIsSingle'),
        text('room_request.changeReason', 'changeReason'),
        { ...files('room_request.marriageCertificate', 'applyAttachIds'), show: isCouple(record.applyIsSingle) },
        files('attachments', 'normalAttach'),
        text('room_request.changeStart', 'changeStartDate'),
        text('room_request.changeHandled', 'handleTime'),
        text('room_request.changeHandler', 'handleBy'),
      ],
    },
    {
      title: 'room_request.currentStay',
      rows: [
        text('park', 'parkName'),
        ...place,
        text('room_request.use', 'checkInTypeStr'),
        text('checkInApplication_module.roomType', 'roomType'),
        stay('checkInApplication_module.checkInType', 'isSingle'),
        text('room_request.stayStart', 'startDate'),
        text('room_request.stayEnd', 'endDate'),
        text('room_request.balance', 'meterBalance'),
        text('home_module.department', 'deptName'),
        text('home_module.position', 'postName'),
        text('home_module.phoneNumber', 'phone'),
      ],
    },
  ]
}

/**
 * The keys equal the `of` props that routes.ts gives to the three room pages, so rename them
 * together.
 */
export const roomRows = { checkIn, checkOut, roomChange }
