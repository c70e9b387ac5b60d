import { randomUUID } from 'node:crypto'
import { writeDay } from '../clock'
import { endpoints, FileAnswer, open, refuse } from '../endpoints'
import type { World } from '../world'
import { dictionaries } from '../world/app/dictionaries'
import { files } from '../world/app/files'
import { type Process, processes } from '../world/machines/processes'
import { factoriesOf, grantedRoles } from '../world/people/factories'
import { avatarOf, type Person, personBy, teamOf } from '../world/people/people'
import { includesState, teamOn } from '../world/shifts/attendance'
import { isNamedByShiftGroup } from '../world/session/accounts'
import { isOnShift, daysOfMonth, shiftOn, worksIn } from '../world/shifts/roster'
import { recentShifts, type Shift, shiftRow } from '../world/shifts/shifts'
import { taskFilter, tasksOf } from '../world/workflow/tasks'

const processRow = ({ id, code, name, value }: Process) => ({ id, code, value, label: `${name}工序` })

const colours = ['#1c64fd', '#0082f0', '#ff9a1a', '#1cb86a', '#936bfe', '#ff4d7a', '#13a8a8']

/** Draws the picture of a person or an office: some letters of the name on a coloured square. */
function drawAvatar(letters: string, colour: string) {
  return `<svg xmlns="http://www.w3.org/2000/svg" width="96" height="96" viewBox="0 0 96 96"><rect width="96" height="96" fill="${colour}"/>`
    + `<text x="48" y="50" fill="#fff" font-size="31" font-family="sans-serif" text-anchor="middle" dominant-baseline="central">${letters}</text></svg>`
}

function avatarAt(world: World, id: string) {
  const [, kind, whose] = /^(avatar|office)-(.+)$/.exec(id) ?? []
  if (!whose) return
  if (kind === 'office') return drawAvatar(whose[0]!, colours[0]!)
  const person = personBy(world, 'userId', whose)
  return person && drawAvatar(person.name.slice(-2), colours[Number(person.workCode) % colours.length]!)
}

/**
 * A shift in the user's calendar. `shiftGroupCode` is the user's group if the user works in the shift, otherwise the
 * group on duty. It is empty for a shift that the user misses although the user's group is on duty, and 休 on a day
 * worker's day off.
 */
function ownRow(world: World, user: Person, shift: Shift) {
  const row = shiftRow(shift)
  if (worksIn(world, user, shift)) return { ...row, shiftGroupCode: user.group }
  return { ...row, shiftGroupCode: !user.group ? '休' : shift.group === user.group ? '' : shift.group }
}

/** Requests that leaders decide on: missed punches, leaves, output errors and machine errors. */
const itemCodes = ['P002', 'P003', 'P007', 'P008']

interface Department {
  deptId: number
  deptName: string
  deptPath: string
  levelNum: number
  factoryCode?: string
  directCount: number
  totalCount: number
  employees: ReturnType<typeof employeeRow>[]
  children: Department[]
}

const employeeRow = (person: Person) =>
  ({ workCode: person.workCode, name: person.name, avatar: avatarOf(person), jobTypeName: person.post.name })

/**
 * The people who report to the leader of a park, as a tree: the park, its factories and shared offices, the workshops
 * of each factory.
 */
function departmentTree(world: World, leader: Person): Department {
  const staff = teamOf(world, leader)
  const factories = factoriesOf(leader.factory.parkCode)
  let count = 0

  const department = (deptName: string, above: string, members: Person[], below: (path: string) => Department[] = () => []): Department => {
    const deptId = 301 + count++
    const deptPath = above ? `${above}/${deptName}` : deptName
    const children = below(deptPath)
    return {
      deptId,
      deptName,
      deptPath,
      levelNum: deptPath.split('/').length,
      directCount: members.length,
      totalCount: children.reduce((sum, child) => sum + child.totalCount, members.length),
      employees: members.map(employeeRow),
      children,
    }
  }
  const byOffice = (all: Person[], path: string) =>
    [...new Set(all.map(person => person.post.department))]
      .map(name => department(name, path, all.filter(person => person.post.department === name)))

  return department(factories[0]!.parkName, '', [], park => [
    ...factories.map(factory => ({
      ...department(factory.factoryName, park, [], path =>
        byOffice(staff.filter(person => person.factory === factory && !person.post.isParkwide), path)),
      factoryCode: factory.factoryCode,
    })),
    ...byOffice(staff.filter(person => person.post.isParkwide), park),
  ])
}

const isOpen = ({ kqStatus }: { kqStatus: string }) => kqStatus !== '正常' && kqStatus !== '未排班'

export default endpoints({
  'GET mesmultidata/worktable/wpProcess/list': () => processes.map(processRow),

  'GET admin/user/getParkAndFactoryList': ({ user }) =>
    factoriesOf(user.factory.parkCode).map(({ factoryCode, factoryName }) =>
      ({ code: factoryCode, name: factoryName, wpProcessList: processes.map(processRow) })),

  'GET admin/sysUserGrantFactory/currentUserFactories': ({ user }) =>
    grantedRoles.includes(user.post.roleCode)
      ? factoriesOf(user.factory.parkCode).map(factory => ({ type: 'Mill', ...factory }))
      : [],

  'POST admin/sys-file/upload': async ({ world, body }) => {
    const file = Object.values(body).find(part => part instanceof File) ?? refuse('请选择文件')
    const bytes = new Uint8Array(await file.arrayBuffer())
    const id = randomUUID() // Whoever knows the id can open the file, so it can't be guessed.
    const fileName = `${id}${/\.\w+$/.exec(file.name)?.[0] ?? ''}`
    files(world).set(id, { id, type: body.type, original: file.name, fileName, bytes, mime: file.type || 'application/octet-stream' })
    return { fileId: id, original: file.name, fileName }
  },

  'GET admin/sys-file/list': ({ world, all }) => all('ids').flatMap(id => {
    const file = files(world).get(id)
    return file ? [{ id, original: file.original, fileName: file.fileName, size: file.bytes.length }] : []
  }),

  // Needs no login, since `<img>` elements load pictures from this address without the user's token.
  'GET admin/sys-file/fileRedirectUrl': open(({ world, query: { id = '' } }) => {
    const avatar = avatarAt(world, id)
    if (avatar) return new FileAnswer(Buffer.from(avatar), 'image/svg+xml', 'avatar.svg')
    const file = files(world).get(id) ?? refuse('文件不存在', 404)
    return new FileAnswer(file.bytes, file.mime, file.original)
  }),

  // Without the user's shift group, the app can't tell which shifts are the user's. The list then holds only these.
  'GET mesmultidata/ZelShiftSchedule/hisToTodaylist': ({ world, user }) =>
    recentShifts(world, 30, user.post.shift)
      .filter(shift => isNamedByShiftGroup(user) || worksIn(world, user, shift))
      .map(shift => ownRow(world, user, shift)),

  // The user's coming shifts in this month, latest first.
  'GET mesmultidata/ZelShiftSchedule/currentMonthPastList': ({ world, user }) =>
    daysOfMonth(writeDay(world.now()).slice(0, 7)).flatMap(day => shiftOn(world, user, day) ?? [])
      .filter(({ start }) => start > world.now()).map(shift => ownRow(world, user, shift)).reverse(),

  'POST task/process-instance/statMineTask': ({ world, user }) =>
    itemCodes.map(itemCode => ({ itemCode, pendingCount: tasksOf(world, user, itemCode).filter(taskFilter(1)).length })),

  'GET admin/dict/type/{type}': ({ params }) => dictionaries[params.type] ?? refuse(`没有字典 ${params.type}`, 404),

  'GET mesmultidata/organization/{jobType}/parkLeaderSubordinate/list': ({ world, user }) =>
    user.post.roleCode === 'YQZ_USER' ? [departmentTree(world, user)] : refuse('您不能查看园区人员'),

  'GET mesmultidata/shiftgroupbyuserdateT8/getShiftAttendanceCount': ({ world, user, query }) => {
    const rows = teamOn(world, user, query.planTime)
    const count = (state: string) => rows.filter(({ status }) => includesState(status, state)).length
    return { lateCount: count('迟到'), earlyLeaveCount: count('早退'), personLeaveCount: count('请假'), absentCount: count('旷工') }
  },

  'GET mesmultidata/shiftgroupbyuserdateT8/getCallAttendanceCount': ({ world, user, query }) =>
    ({ count: teamOn(world, user, query.planTime).filter(isOpen).length }),

  /**
   * Counts the people who report to the user, in total and for each mill. For a statistics clerk, only the people in
   * the running shift count.
   */
  'GET mesmultidata/organization/{jobType}/subordinate/count': ({ world, user }) => {
    const isClerk = user.post.roleCode === 'TJWY_USER'
    const team = teamOf(world, user).filter(person => !isClerk || isOnShift(world, person))
    // People who work for the whole park aren't counted for any single mill.
    const countOf = (factoryCode: string) =>
      team.filter(({ post, factory }) => factory.factoryCode === factoryCode && !post.isParkwide).length
    const subList = factoriesOf(user.factory.parkCode).map(({ factoryCode }) => ({ factoryCode, subCount: countOf(factoryCode) }))
    return { subCount: team.length, subList: subList.filter(({ subCount }) => subCount > 0) }
  },
})
