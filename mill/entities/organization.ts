/*
 * Builds the tree of people that the leader of a park may look through, and refuses everybody
 * else. The staff is fetched once and split by whether a post is parkwide: such people go into
 * offices directly below the park, the others into workshops below their factory. Each node counts
 * its own people and adds the totals of its children, so these are built first.
 */
import { endpoints, refuse } from '../endpoints'
import type { World } from '../world'
import { avatarOf, teamOf, type Person } from './people'
import { factoriesOf } from './places'

/**
 * The direct count covers a node's own employees, the total also those of the nodes below.
 * Factories carry a factory code; other nodes have none.
 */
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

/** The people of a park's leader: park, below it the factories and the offices for the whole park, below the factories their workshops. */
function departmentTree(world: World, leader: Person): Department {
  const staff = teamOf(world, leader)
  const factories = factoriesOf(leader.factory.parkCode)
  let count = 0

  const department = (deptName: string, above: string, members: Person[], below: (path: string) => Department[] = () => []): Department => {
    // A node takes its number before its children are built: the park gets 301, the first factory
    // 302, its first workshop 303. Ids thus depend on the shape of the tree and may shift when
    // departments come or go.
    const deptId = 301 + count++
    const deptPath = above ? `${above}/${deptName}` : deptName
    const children = below(deptPath)
    // The level is read off the path: a workshop below factory and park has three parts, so level
    // 3. A slash within a name would raise it.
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
  // Departments are derived from the people themselves, in order of first appearance, so none
  // comes out empty.
  const byOffice = (all: Person[], path: string) =>
    [...new Set(all.map(person => person.post.department))]
      .map(name => department(name, path, all.filter(person => person.post.department === name)))

  return department(factories[0]!.parkName, '', [], park => [
    ...factories.map(factory => ({
      ...department(factory.factoryName, park, [], path =>
        byOffice(staff.filter(person => person.factory === factory && !person.post.parkwide), path)),
      factoryCode: factory.factoryCode,
    })),
    ...byOffice(staff.filter(person => person.post.parkwide), park),
  ])
}

export default endpoints({
  'GET mesmultidata/organization/{jobType}/parkLeaderSubordinate/list': ({ world, user }) =>
    user.post.roleCode === 'YQZ_USER' ? [departmentTree(world, user)] : refuse('您不能查看园区人员'),
})
