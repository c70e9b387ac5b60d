import { spareParts } from '../data/spareParts'
import { endpoints } from '../endpoints'
import { pageOf } from '../lists'
import { requestedFactory } from '../world/people/people'

export default endpoints({
  /** The stock of spare parts in a mill. Although this is a POST request, its parameters are in the query. */
  'POST mesmultidata/materialInAndOut/getInventoryData': ({ world, user, query }) => {
    const factory = requestedFactory({ user, query: { factoryCode: query.departmentCode } })
    const found = spareParts
      .flatMap(([material, brand, specs]) => specs.map(spec => ({ material, brand, spec })))
      .filter(({ material }) => material.includes(query.materialName?.trim() ?? ''))
    return pageOf(found, { current: query.pageNo, size: query.pageSize }, ({ material, brand, spec }) => {
      const id = `${factory.factoryCode}-${material}-${brand}-${spec}`
      return { id, materialName: material, vfree1: brand, vfree2: spec, auxiliaryQuantity: world.random(`stock ${id}`).whole(0, 480) }
    })
  },
})
