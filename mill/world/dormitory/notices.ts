/** Texts that users have to read before they send a dormitory request. The app requests them by their `kind`. */
const notices = [
  { id: '1', kind: '1', fileId: 'notice-check-in', fileName: '员工公寓入住须知' },
  { id: '2', kind: '2', fileId: 'notice-check-out', fileName: '员工公寓退宿须知' },
  { id: '3', kind: '3', fileId: 'notice-room-change', fileName: '员工公寓换房须知' },
  { id: '4', kind: '4', fileId: 'notice-safety', fileName: '员工公寓安全管理规定' },
]

export const noticesFor = (kinds: readonly string[]) =>
  notices.filter(({ kind }) => kinds.includes(kind)).map(({ id, fileId, fileName }) => ({ id, fileId, fileName }))
