import type { World } from '../../world'
import type { Plate } from './plates'

/**
 * Bales of one kind of cotton. `batchNo` is the number given by the cotton gin, `inspectionBatchNo` the one given by
 * the public inspection.
 */
interface Batch { id: string, batchNo: string, inspectionBatchNo: string, packageCount: number }

const rows = 4

/** The batches of cotton whose bales lie on a plate. */
export function batchesOf(world: World, { id, range }: Plate): Batch[] {
  const chance = world.random(`bales ${id}`)
  const batches = Array.from({ length: chance.whole(3, 5) }, (_, place) => ({
    id: `${id}-${place}`,
    batchNo: `${chance.whole(101, 989)}-${chance.whole(11, 98)}`,
    inspectionBatchNo: `650${chance.whole(10, 43)}${chance.whole(24, 25)}1${chance.whole(1000, 9899)}`,
    packageCount: chance.whole(2, 6),
  }))
  return batches.map((batch, place) => place ? batch : { ...batch, packageCount: batch.packageCount + Math.round(range / 4) })
}

const colours = ['#dbe8ff', '#ffe9c7', '#d6f2e0', '#eadfff', '#ffd9e0']

/**
 * Draws a plate's bales as an SVG picture, in the order in which the plucker passes over them. Each batch has a
 * colour, and its bales are spread evenly.
 */
export function drawBales(world: World, plate: Plate): string {
  const batches = batchesOf(world, plate)
  const bales = batches
    .flatMap(({ packageCount, batchNo }, kind) =>
      Array.from({ length: packageCount }, (_, nth) => ({ kind, batchNo, at: (nth + 0.5) / packageCount })))
    .sort((one, other) => one.at - other.at)
  const columns = Math.ceil(bales.length / rows)
  const [width, height] = [columns * 90 + 20, rows * 56 + 60]
  const drawn = bales.map(({ kind, batchNo }, place) => {
    const [x, y] = [10 + Math.floor(place / rows) * 90, 50 + place % rows * 56]
    return `<rect x="${x}" y="${y}" width="84" height="50" rx="6" fill="${colours[kind]}" stroke="#8a94a6"/>`
      + `<text x="${x + 42}" y="${y + 31}" font-size="17" text-anchor="middle">${batchNo}</text>`
  })
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width * 2}" height="${height * 2}" viewBox="0 0 ${width} ${height}" font-family="sans-serif" fill="#1f2937">`
    + `<rect width="${width}" height="${height}" fill="#fff"/><text x="10" y="32" font-size="20">${plate.side.machineName}</text>${drawn.join('')}</svg>`
}
