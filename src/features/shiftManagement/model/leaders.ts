import { groupLeaders, processNames, workshops, type ProcessCode, type RoleCode, type SessionInfo } from '@/core'
import type { DictItem } from '@/kit'
import { asSent } from '@/texts'

/** The request parameters that identify the leader. */
export const leaderOf = ({ syncJobNumber, postList, jobType, factoryCode }: SessionInfo) => ({
  leaderJobNum: syncJobNumber,
  leaderJobTypeName: postList[0]?.postName || jobType,
  deptCode: factoryCode.slice(0, 6),
})

/** Removes the blanks that some back ends write inside of names. */
export const normalizeLabel = (label: string) => label.replace(/\s/g, '').replaceAll('／', '/')

type Role = readonly [code: RoleCode, name: string]
const hasRole = ({ roleList }: SessionInfo, [code, name]: Role) =>
  roleList.some(({ roleCode, roleName }) => roleCode === code || normalizeLabel(roleName) === name)
const hasRoleNamed = ({ roleList }: SessionInfo, name: string) => roleList.some(({ roleName }) => normalizeLabel(roleName) === name)

const isOneOf = (labels: string) => ({ label }: DictItem) => labels.split(' ').includes(normalizeLabel(label))

const machineLeaders: readonly RoleCode[] = [...groupLeaders, 'YZBZ_USER', 'XSCOACH_USER']

/** Whether the leader assigns people to machines in production. Other leaders only change shifts. */
export const managesMachines = ({ roleList }: SessionInfo) => machineLeaders.some(role => role === roleList[0]?.roleCode)

/** Whether the section chief assigns people to machines. In air conditioning, nobody is assigned to a machine. */
export const assignsToMachines = ({ roleList }: SessionInfo) => roleList[0]?.roleCode !== 'KTGDZ_USER'

/** The rules in which shift management differs between production and maintenance. */
export interface Side {
  /** Whether people at the same machine have shares of it. In maintenance, each of them counts for the whole machine. */
  hasShares: boolean
  /** Whether the page opens with the day on which the running shift began. After midnight, that is yesterday. */
  beginsWithShift: boolean
  /** The processes and jobs that a leader can choose from. `firstProcess` and `firstJob` are selected at first. */
  processesOf(user: SessionInfo, all: readonly DictItem[]): readonly DictItem[]
  firstProcess(user: SessionInfo): string
  jobsOf(user: SessionInfo, all: readonly DictItem[], process: string, mode: string): readonly DictItem[]
  firstJob: string
  /** The name that requests need for a shift change. In maintenance it depends on the mode. */
  entryType(mode: string): string
  /**
   * Whether leaders choose only among the shifts of their own group. Coaches work with every group, so they can
   * choose every shift.
   */
  asksForOwnShifts(user: SessionInfo): boolean
}

/** The processes in which each role assigns people, with the jobs of these people. */
const scopes: Record<string, [processes: string, jobs: string][]> = asSent({
  运转班长: [
    ['络筒工序', '挡车工 推纱工'],
    ['打包工序', '挡车工'],
    ['细纱工序', '挡车工 换段工 推纱工'],
    ['抓棉工序 粗纱工序 精梳工序 条并卷工序 预并工序 末并工序 清花工序 梳棉工序', '挡车工'],
  ],
  细纱组长: [['细纱工序', '挡车工 换段工 推纱工']],
  细纱教练: [['细纱工序', '清洁工']],
  自络组长: [['络筒工序', '挡车工 推纱工'], ['打包工序', '挡车工']],
  并粗组长: [['粗纱工序 末并工序 预并工序', '挡车工']],
  精并粗组长: [['预并工序 条并卷工序 精梳工序', '挡车工']],
  清梳联组长: [['清花工序 梳棉工序 抓棉工序 预并工序', '挡车工']],
})
const scopesOf = (user: SessionInfo) => Object.entries(scopes).flatMap(([role, own]) => hasRoleNamed(user, role) ? own : [])

const firstOfGroups: [Role, string][] = asSent([
  [['ZLZZ_USER', '自络组长'], '络筒工序'],
  [['BCZZ_USER', '并粗组长'], '粗纱工序'],
  [['JBCZZ_USER', '精并粗组长'], '预并工序'],
  [['QSLZZ_USER', '清梳联组长'], '清花工序'],
])

export const production: Side = {
  hasShares: true,
  beginsWithShift: true,
  processesOf(user, all) {
    const own = scopesOf(user)
    return own.length ? all.filter(process => own.some(([processes]) => isOneOf(processes)(process))) : all
  },
  firstProcess: user => firstOfGroups.find(([role]) => hasRole(user, role))?.[1] ?? asSent('细纱工序'),
  jobsOf(user, all, process) {
    const own = scopesOf(user)
    const there = own.filter(([processes]) => !process || processes.split(' ').includes(normalizeLabel(process)))
    return own.length ? all.filter(job => there.some(([, jobs]) => isOneOf(jobs)(job))) : all
  },
  firstJob: 'Operate',
  entryType: () => asSent('运转调班'),
  asksForOwnShifts: user => !hasRole(user, asSent(['XSCOACH_USER', '细纱教练'])),
}

/** The names of the section chiefs' roles. Some back ends send only names, no codes. */
const namesOfForemen = asSent([
  [workshops.drawing, '并粗工段长'],
  [workshops.carding, '清梳联工段长'],
  [workshops.winding, '自络工段长'],
] as const)
const workshopLedBy = (user: SessionInfo) => namesOfForemen.find(([{ foreman }, name]) => hasRole(user, [foreman, name]))?.[0]
const nameOfProcess = (code: ProcessCode) => `${processNames[code]}${asSent('工序')}`
/** Returns the code of a process by its name in the dictionary, since the values of the dictionary can be any numbers. */
export const codeOfProcess = (label: string) =>
  (Object.keys(processNames) as ProcessCode[]).find(code => nameOfProcess(code) === normalizeLabel(label)) ?? ''

const maintenanceJobs = (user: SessionInfo, mode: string): string => {
  const jobs: [isLed: boolean, job: string][] = asSent([
    [hasRoleNamed(user, '细纱工段长') || hasRoleNamed(user, '细纱维修队长'), mode === 'kc' ? '揩车' : '责任机修'],
    [hasRoleNamed(user, '电气工段长'), '电气维修工'],
    [hasRoleNamed(user, '设备工段长') || hasRoleNamed(user, '揩车组长'), '揩车工'],
    [!!workshopLedBy(user), '保全'],
  ])
  return jobs.flatMap(([isLed, job]) => isLed ? [job] : []).join(' ')
}

const modes: Record<string, string> = asSent({ kc: '揩车调班', cb: '常白调班', by: '保养调班', yz: '运转调班' })

export const maintenance: Side = {
  hasShares: false,
  beginsWithShift: false,
  processesOf(user, all) {
    const codes: readonly ProcessCode[] = (workshopLedBy(user) ?? workshops.spinning).processes
    // The dust filters and presses (`WP_Auxiliary`) are left out, since nobody is assigned to them.
    const own = codes.filter(code => code !== 'WP_Auxiliary').map(nameOfProcess)
    return all.filter(({ label }) => own.includes(normalizeLabel(label)))
  },
  firstProcess: user => nameOfProcess((workshopLedBy(user) ?? workshops.spinning).mainProcess),
  jobsOf(user, all, _, mode) {
    const own = all.filter(isOneOf(maintenanceJobs(user, mode)))
    return own.length ? own : all
  },
  firstJob: 'Mechanical',
  entryType: mode => modes[mode] ?? '',
  asksForOwnShifts: () => true,
}

/**
 * Whether a shift fits the kind of staff that a maintenance leader has selected. Staff of the kind "yz" works in
 * early and late shifts, all others in day shifts. Some shifts have the name of their group.
 */
export function isOfMode(mode: string, shiftName: string) {
  if (mode === 'yz') return /早|晚|甲|乙|丙/.test(shiftName)
  return ['kc', 'cb', 'by'].includes(mode) ? /常白|白班/.test(shiftName) : true
}

export const isWiper = (texts: readonly string[]) => texts.some(text => text.includes(asSent('揩车')))
