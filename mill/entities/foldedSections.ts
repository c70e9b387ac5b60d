import { endpoints, refuse } from '../endpoints'
import { defineEntity } from '../world'

/** The home sections that each user has folded, by user id. */
const folded = defineEntity('foldedSections', () => new Map<string, string[]>())

export default endpoints({
  'GET admin/app/module/hide': ({ world, user }) => ({ hiddenModuleCodes: folded(world).get(user.userId) ?? [] }),

  // A phone always reports every section.
  'POST admin/app/module/hide/batch': ({ world, user, body }) => {
    const sections = body.moduleList as { moduleCode: string, hideFlag: 0 | 1 }[]
    if (!Array.isArray(sections)) refuse('请求参数无效')
    folded(world).set(user.userId, sections.filter(section => section?.hideFlag === 1).map(section => section.moduleCode))
  },
})
