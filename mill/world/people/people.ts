import { addTime, DAY, writeDay, writeTime } from '../../clock'
import { makeName } from '../../data/names'
import { type Post, posts } from '../../data/posts'
import { refuse, type SignedInCall } from '../../endpoints'
import { groupBy } from '../../lists'
import { defineEntity, type World } from '../../world'
import { factories, type Factory } from './factories'

export interface Person {
  userId: string
  /** Login name: the person's work number or, for demo accounts, the short form of a role. */
  username: string
  workCode: string
  name: string
  isWoman: boolean
  folk: string
  phone: string
  post: Post
  factory: Factory
  /** The shift group 甲, 乙 or 丙. Empty for day workers. */
  group: string
  /** The first day of employment. */
  hired: string
  /** Permissions of a dormitory administrator. Undefined for most other people. */
  permissions?: string[]
  /**
   * Whether the user has closed the account. The person still works in the mill, but can't log in any more, and the
   * name disappears from posts and comments.
   */
  hasLeft?: true
}

/**
 * Whether a person has a demo account. Demo accounts have short login names, such as "xsdcg". All other people log in
 * with their work number.
 */
export const isDemoAccount = ({ username, workCode }: Person) => username !== workCode

const groups = ['甲', '乙', '丙']
const menWork = /维修|工段长|保养|打包|空调/

const administrator: Omit<Post, 'name'> =
  { roleCode: 'HQGLY_USER', department: '后勤部', process: '', shift: 'day', headcount: 0, isParkwide: true }
const repairs = ['HqglyHotelRepairTodo', 'HqglyCommonRepairTodo', 'HqglyHotelRepairHandle', 'HqglyCommonRepairHandle']
const rooms = [
  'HqglyCheckInTodo',
  'HqglyCheckOutTodo',
  'HqglyChangeRoomTodo',
  'HqglyCheckInApprovalBtn',
  'HqglyCheckOutApprovalBtn',
  'HqglyChangeRoomApprovalBtn',
]
const inspection = ['HqglyApartmentInspection', 'HqglyApartmentInspectionHandle', 'HqglyApartmentInspectionPlan']

/** Demo accounts with special permissions or in a special state: [login name, post, permissions] */
const others: [string, Post, string[]?][] = [
  ['hqgly', { ...administrator, name: '后勤管理员' }, [...repairs, ...rooms, ...inspection]],
  ['hqgly_repair', { ...administrator, name: '后勤维修管理员' }, repairs],
  ['hqgly_room', { ...administrator, name: '宿舍管理员' }, rooms],
  ['hqgly_inspect', { ...administrator, name: '公寓巡检员' }, inspection],
  ['hqgly_none', { ...administrator, name: '后勤文员' }, []],
  ['visitor', { ...administrator, roleCode: 'VISITOR_USER', name: '访客' }],
  ['locked', posts.find(post => post.roleCode === 'XSDCG_USER')!],
  ['first', posts.find(post => post.roleCode === 'XSDCG_USER')!],
]

export const people = defineEntity(world => {
  const chance = world.random('people')
  const entry = world.random('first days')
  const all: Person[] = []

  /** Names and phone numbers that are already taken. `drawUnique` repeats a draw until its result is new. */
  const taken = new Set<string>()
  function drawUnique(draw: () => string) {
    let text = draw()
    while (taken.has(text)) text = draw()
    taken.add(text)
    return text
  }

  const hire = (post: Post, factory: Factory, group: string, username?: string, permissions?: string[]) => {
    const workCode = String(100001 + all.length)
    const isWoman = chance.chance(menWork.test(post.name) ? 0.1 : 0.7)
    const isUyghur = chance.chance(0.35)
    const name = drawUnique(() => makeName(chance, isWoman, isUyghur))
    const phone = drawUnique(() => `1${chance.pick([35, 38, 39, 50, 58, 77, 80, 89])}${chance.whole(10_000_000, 99_999_999)}`)
    chance.next() // Tests rely on who shares a room. Without this draw, people would get other names, genders and rooms.
    all.push({
      userId: String(5001 + all.length),
      username: username ?? workCode,
      workCode,
      name,
      isWoman,
      folk: isUyghur ? '维吾尔族' : '汉族',
      phone,
      post,
      factory,
      group,
      hired: post.roleCode === 'NEW_USER' ? `${writeDay(world.began).slice(0, 8)}01` : writeDay(addTime(world.began, -entry.whole(400, 7000) * DAY)),
      permissions,
    })
  }

  const named = new Set<string>()
  for (const post of posts) {
    const places = post.isParkwide ? factories.filter(({ factoryCode }) => factoryCode.endsWith('01')) : factories
    for (const factory of places)
      for (const group of post.shift === 'groups' ? groups : [''])
        for (let head = 0; head < post.headcount; head++) {
          const short = post.roleCode.replace('_USER', '').toLowerCase()
          hire(post, factory, group, named.has(short) ? undefined : short)
          named.add(short)
        }
  }
  for (const [username, post, permissions] of others)
    hire(post, factories[0]!, post.shift === 'groups' ? groups[0]! : '', username, permissions)
  // The second park needs a dormitory administrator, too.
  hire({ ...administrator, name: '后勤管理员' }, factories.at(-1)!, '', undefined, [...repairs, ...rooms, ...inspection])
  return all
})

/**
 * A key that colleagues share: their post, mill and shift group. People who work for a whole park can choose any of
 * its mills as their own, so their key has the park in place of the mill.
 */
const placeOf = ({ post, factory, group }: Person) => `${post.name} ${post.isParkwide ? factory.parkCode : factory.factoryCode} ${group}`

const byPlace = defineEntity(world => new Map(groupBy(people(world), placeOf)))

/** The people with the same post, mill and shift group as a person, including this person. */
export const colleaguesOf = (world: World, person: Person): readonly Person[] => byPlace(world).get(placeOf(person))!

/**
 * Ranks the people with the same post and mill as a person by a value, highest first. People without a value are left out,
 * and those with equal values share a rank.
 */
export function rankMates(world: World, { post, factory }: Person, valueOf: (mate: Person) => number) {
  const ranked = people(world).filter(mate => mate.post === post && mate.factory === factory)
    .map(person => ({ person, value: valueOf(person) })).filter(({ value }) => value > 0).sort((one, other) => other.value - one.value)
  return ranked.map(({ person, value }) => ({ person, value, rank: ranked.findIndex(mate => mate.value === value) + 1 }))
}

export const personBy = (world: World, key: 'userId' | 'username' | 'workCode' | 'phone', value: string) =>
  people(world).find(person => person[key] === value)

export const peopleWithRole = defineEntity((world, factory: Factory, roleCode: string): readonly Person[] =>
  people(world).filter(person => person.factory === factory && person.post.roleCode === roleCode))

/** Finds a person by work number. Refuses unknown numbers. */
export const employee = (world: World, workCode: string) => personBy(world, 'workCode', workCode) ?? refuse('未找到该员工')

/** The response fields for the people who take part in the work on a task. */
export const memberRows = (taskId: string, members: readonly { person: Person, at: Date }[]) => members.map(({ person, at }, place) =>
  ({ id: `${taskId}-${place}`, jobNumber: person.workCode, userName: person.name, joinTime: writeTime(at) }))

/** Whether a person works for a mill. People with some posts work for all mills of their park. */
export const worksFor = ({ post, factory }: Person, other: Factory) =>
  post.isParkwide ? factory.parkCode === other.parkCode : factory === other

export const factoriesFor = (person: Person) => factories.filter(factory => worksFor(person, factory))

/** The mill that the request names. The default is the user's own mill. */
export function requestedFactory({ user, query }: Pick<SignedInCall, 'user' | 'query'>): Factory {
  if (!query.factoryCode) return user.factory
  return factoriesFor(user).find(({ factoryCode }) => factoryCode === query.factoryCode) ?? refuse('您不能查看该工厂')
}

/** The mill that the request names. The default is all mills for which the user works. */
export const requestedFactories = (call: Pick<SignedInCall, 'user' | 'query'>) =>
  call.query.factoryCode ? [requestedFactory(call)] : factoriesFor(call.user)

/**
 * All people who report to a leader, directly or through other leaders. If the leader belongs to a shift group, the
 * people of other groups are left out.
 */
export const teamOf = (world: World, leader: Person): Person[] =>
  staffOf(world, leader).filter(({ group }) => !leader.group || !group || group === leader.group || leader.post.canSeeMill)

/** The people who report to a leader, and those with the same posts in other shift groups, who can stand in. */
export function staffOf(world: World, leader: Person): Person[] {
  if (leader.post.canSeeMill)
    return people(world).filter(person => person.factory === leader.factory && !person.post.isParkwide && person !== leader)
  const roles = new Set<string>()
  const add = (role: string) => {
    if (roles.has(role)) return
    roles.add(role)
    posts.filter(post => post.roleCode === role).forEach(post => post.leads?.forEach(add))
  }
  leader.post.leads?.forEach(add)
  return people(world).filter(person => roles.has(person.post.roleCode) && worksFor(leader, person.factory))
}

export const avatarOf = (person: Person) => `/api/admin/sys-file/fileRedirectUrl?id=avatar-${person.userId}`

/**
 * The name and the picture beside a user's posts and comments. Empty once the user has closed the account, so that
 * the texts are anonymous.
 */
export const signatureOf = (person: Person) => person.hasLeft ? {} : { name: person.name, avatar: avatarOf(person) }
export const jobOf = ({ post }: Person) => post.job ?? post.roleCode.replace('_USER', '')

export const departmentName = ({ post, factory }: Person) => (post.isParkwide ? post.department : `${factory.factoryName}${post.department}`)
