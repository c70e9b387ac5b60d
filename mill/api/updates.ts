import { endpoints, FileAnswer, open, refuse } from '../endpoints'
import { versions } from '../world/app/appVersions'

export default endpoints({
  /** The latest installer (`app`) and the latest update package (`wgt`) for a platform. */
  'GET admin/appVersion/latest': ({ world, query }) => {
    const fitting = versions(world).offered.filter(({ platform }) => platform === Number(query.platform))
    return ['app', 'wgt'].flatMap(type => fitting.find(({ packageType }) => packageType === type) ?? [])
  },

  // Needs no login, since the phone's download manager sends no token.
  'GET admin/appVersion/file/{fileName}': open(({ world, params }) => {
    const { fileName } = params as { fileName: string }
    return new FileAnswer(versions(world).files.get(fileName) ?? refuse('文件不存在', 404), 'application/octet-stream', fileName)
  }),
})
