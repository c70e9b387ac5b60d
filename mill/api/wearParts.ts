/*
 * Keeps the record of the wear parts that were replaced while a spinning frame was wiped. A
 * request names a day and a machine, which `requestedWiping` turns into a wiping of the user's own
 * mill, and the wiping's id is the key in `savedParts`. An entry there can hold a submitted count,
 * a draft, or both. Without a submitted count, `generateParts` supplies a record for older
 * wipings. The form works with codes for brands and types, while the month list translates them
 * into names.
 */
import { addTime, HOUR, readTime, writeDay, writeTime } from '../clock'
import { spareParts } from '../data/spareParts'
import { endpoints, refuse, type SignedInCall } from '../endpoints'
import type { World } from '../world'
import { plateOf } from '../world/machines/machines'
import { type Material, wearParts, type Part, type Parts, savedParts } from '../world/machines/wearParts'
import type { Factory } from '../world/people/factories'
import { cancelledWipings, spinningWorkshopsIn, wipingsStarted, wipingsStartedIn } from '../world/wipings/store'
import { isFrame, type Wiping } from '../world/wipings/wiping'

/**
 * Sets the order of the materials in generated and saved records and in the brand list.
 */
const keys = Object.keys(wearParts) as Material[]

/** The brands of a wear part that the mills stock, with the types of each. Two brands can have types with the same code. */
const stockOf = (material: Material) => spareParts.filter(([name]) => name === wearParts[material])
  .map(([, brandName, specs], place) => ({
    materialKey: material,
    brandName,
    brandCode: `${material}-${place + 1}`,
    specs: specs.map(specName => ({ specName, specCode: specName.replaceAll(' ', '_') })),
  }))

/**
 * Undefined if the brand is blank or not in stock. `readPart` relies on this to detect invalid
 * choices.
 */
const brandOf = ({ material, brand }: Part) => stockOf(material).find(({ brandCode }) => brandCode === brand)
/**
 * Searches within the part's brand, because a type code alone can belong to two brands. Without a
 * valid brand there is therefore no type either.
 */
const specOf = (part: Part) => brandOf(part)?.specs.find(({ specCode }) => specCode === part.spec)

const framesOn = (world: World, factory: Factory, day: string) =>
  spinningWorkshopsIn(world, factory).flatMap(workshop => wipingsStarted(world, workshop, day)).filter(isFrame)

/** Generates the record of the parts that were replaced during a wiping before the simulation began. */
function generateParts(world: World, { id, finish }: Wiping): Parts | undefined {
  // The limit is the midnight at which the first simulated day starts. If the simulation began at
  // 10:25, a wiping that finished at 08:00 on that day gets no generated record, but one from the
  // evening before does.
  if (!finish || finish > readTime(writeDay(world.began))) return undefined
  const chance = world.random(`parts ${id}`)
  const parts = keys.map((material): Part => {
    const { brandCode, specs } = stockOf(material)[0]!
    // Rings are replaced by the frame, about a thousand at once. Of the other parts there are
    // sometimes none, otherwise 4 to 90.
    const count = material === 'steelRing' ? chance.whole(960, 1008) : chance.chance(0.2) ? 0 : chance.whole(4, 90)
    return { material, brand: brandCode, spec: chance.pick(specs).specCode, count }
  })
  // Places the change within the last hour of the wiping: a draw of 0.25 means 15 minutes before
  // the finish.
  return { parts, changed: addTime(finish, -HOUR * chance.next()), modified: chance.chance(0.1) }
}

/**
 * A submitted count takes precedence over the generated one. An entry that holds just a draft has
 * no `counted`, so the generated record still applies.
 */
const countedOf = (world: World, wiping: Wiping) => savedParts(world).get(wiping.id)?.counted ?? generateParts(world, wiping)

/**
 * Keeps the first ten characters, the day, so that a text with a time of day after it is accepted
 * too.
 */
const readDay = (text: string | undefined) => writeDay(readTime(text?.slice(0, 10)))

/**
 * Returns a wiping or refuses, so callers need no check of their own. Cancelled wipings are
 * searched merely to word the refusal: the message then names the person who cancelled.
 */
function requestedWiping({ world, user }: SignedInCall, { workDate, machineNum }: { workDate?: unknown, machineNum?: unknown }) {
  const isRequested = ({ machines: [frame] }: Wiping) => frame.factory === user.factory && plateOf(frame) === String(machineNum)
  const wiping = framesOn(world, user.factory, readDay(String(workDate))).find(isRequested)
  if (wiping) return wiping
  const cancelled = cancelledWipings(world).filter(isFrame).find(isRequested)
  refuse(cancelled ? `${machineNum}号机台已由${cancelled.cancelledBy!.name}取消揩车` : '该机台当天没有揩车')
}

/**
 * Uses the field names that `readPart` expects, so that a form filled from `detail` can be sent
 * back as it is.
 */
const entryOf = ({ material, brand, spec, count }: Part) =>
  ({ materialKey: material, materialName: wearParts[material], brand, spec, replaceCount: count })

/**
 * Reads the entry for one kind of part from the form. A draft may lack fields, but invalid values are refused even in
 * a draft.
 */
function readPart(body: SignedInCall['body'], material: Material, isDraft: boolean): Part {
  // The body is unchecked input: `materials` may be no list and may contain null. A material
  // without an entry becomes a blank part, and of two entries for the same material the first
  // counts.
  const sent = Array.isArray(body.materials)
    ? body.materials.find((entry: { materialKey?: unknown } | null) => entry?.materialKey === material)
    : undefined
  // Null stands for a missing count, so that 0 remains a valid answer. The count is not converted,
  // which means that the text "5" fails the integer check below.
  const part: Part = { material, brand: String(sent?.brand ?? ''), spec: String(sent?.spec ?? ''), count: sent?.replaceCount ?? null }
  const isMissing = { brand: !part.brand, spec: !part.spec, count: part.count === null }
  if (!isDraft && Object.values(isMissing).some(Boolean)) refuse('请填写完整的物料信息')
  // A type without a brand is refused even in a draft, since `specOf` finds nothing without the
  // brand.
  if ((!isMissing.brand && !brandOf(part)) || (!isMissing.spec && !specOf(part))) refuse(`请重新选择${wearParts[material]}的品牌和规格`)
  if (!isMissing.count && !(Number.isInteger(part.count) && part.count! >= 0)) refuse(`${wearParts[material]}的数量无效`)
  return part
}

/** Writes a time of today as "10:25", and an earlier one as "20日11:25". */
function timeOf(world: World, changed: Date) {
  const clock = writeTime(changed).slice(11, 16)
  return writeDay(changed) === writeDay(world.now()) ? clock : `${changed.getDate()}日${clock}`
}

export default endpoints({
  'GET mesmultidata/worktable/{jobType}/material/consumption/machineList': ({ world, user, query }) =>
    framesOn(world, user.factory, readDay(query.workDate)).map(({ machines: [frame] }) => plateOf(frame)),

  'GET mesmultidata/worktable/{jobType}/material/consumption/brandList': () =>
    keys.flatMap(stockOf).map(({ materialKey, brandName, brandCode }) => ({ materialKey, brandName, brandCode })),

  'GET mesmultidata/worktable/{jobType}/material/consumption/specList': ({ query }) =>
    keys.flatMap(stockOf).find(({ materialKey, brandCode }) => materialKey === query.materialKey && brandCode === query.brand)?.specs ?? [],

  'GET mesmultidata/worktable/{jobType}/material/consumption/detail': call => {
    const wiping = requestedWiping(call, call.query)
    // The draft comes first, so that the form reopens with what was last entered. If there is
    // neither a draft nor a count, the list is empty.
    const parts = savedParts(call.world).get(wiping.id)?.draft ?? countedOf(call.world, wiping)
    return parts?.parts.map(entryOf) ?? []
  },

  'GET mesmultidata/worktable/{jobType}/material/consumption/monthList': ({ world, user, query }) =>
    spinningWorkshopsIn(world, user.factory).flatMap(workshop => wipingsStartedIn(world, workshop, query.yearMonth ?? '')).filter(isFrame)
      .flatMap(wiping => ({ machines: wiping.machines, ...countedOf(world, wiping) }))
      .sort((one, other) => (other.changed?.getTime() ?? 0) - (one.changed?.getTime() ?? 0))
      .flatMap(({ machines: [frame], parts = [], changed, modified }) => parts.map(part => ({
        machineNum: plateOf(frame),
        materialName: wearParts[part.material],
        brand: brandOf(part)?.brandName,
        spec: specOf(part)?.specName,
        replaceCount: part.count,
        replaceTimeText: timeOf(world, changed!),
        modified,
      }))),

  /**
   * Saves the parts that were replaced during a wiping.
   * Body: { workDate, machineNum, status: 0 for a draft or 1 to submit, materials: [{ materialKey, brand, spec,
   * replaceCount }] }
   */
  'POST mesmultidata/worktable/{jobType}/material/consumption/save': call => {
    const { world, user, body } = call
    if (user.post.roleCode !== 'XSKCZZ_USER') refuse('只有揩车组长可以填写物料')
    if (![0, 1].includes(body.status)) refuse('请求参数无效')
    const wiping = requestedWiping(call, body)
    // Has to be read before the entry is replaced, because it decides `modified` and is carried
    // over with a draft.
    const counted = countedOf(world, wiping)
    const isDraft = body.status === 0
    // All materials are read before anything is stored, so one refused part leaves the old entry
    // untouched. A first count has `modified` false; replacing a submitted or generated one makes
    // it true.
    const parts: Parts = { parts: keys.map(key => readPart(body, key, isDraft)), changed: world.now(), modified: !!counted }
    // A draft keeps the submitted count beside it, so the month list goes on showing that count.
    // Submitting replaces both and thereby removes the draft.
    savedParts(world).set(wiping.id, isDraft ? { counted, draft: parts } : { counted: parts })
  },
})
