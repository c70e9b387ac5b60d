/**
 * The sizes of QR codes, beginning with version 1: data bytes, number of blocks, and bytes for error correction in
 * each block.
 */
const versions = [[16, 1, 10], [28, 1, 16], [44, 1, 26], [64, 2, 18], [86, 2, 24], [108, 4, 16]] as const

/** The format bits of a QR code with mask 0 and error correction level M. */
const format = 0b101010000010010
const isMasked = (row: number, column: number) => (row + column) % 2 === 0

/** Returns the squares of a QR code, row by row; true is dark. Only for short texts such as an address. */
export function qrCode(text: string): boolean[][] {
  const bytes = [...new TextEncoder().encode(text)]
  const place = versions.findIndex(([room]) => room >= bytes.length + 2)
  if (place < 0) throw new Error(`Too long for a code: ${text}`)
  const [room, blocks, repair] = versions[place]!
  return draw(17 + 4 * (place + 1), withRepair(fill(bytes, room), blocks, repair))
}

/** Writes a type of 4 bits (0100 for bytes) and the length before the text. So the bytes of the text are shifted by 4 bits. */
function fill(bytes: number[], room: number) {
  const halves = [4, bytes.length >> 4, bytes.length & 15, ...bytes.flatMap(byte => [byte >> 4, byte & 15]), 0]
  const data = Array.from({ length: halves.length / 2 }, (_, place) => halves[2 * place]! << 4 | halves[2 * place + 1]!)
  return [...data, ...Array.from({ length: room - data.length }, (_, place) => place % 2 ? 0x11 : 0xec)]
}

function withRepair(data: number[], count: number, repair: number) {
  const length = data.length / count
  const blocks = Array.from({ length: count }, (_, place) => data.slice(place * length, (place + 1) * length))
  const woven = (parts: number[][]) => parts[0]!.flatMap((_, place) => parts.map(part => part[place]!))
  const divisor = divisorOf(repair)
  return [...woven(blocks), ...woven(blocks.map(block => remainder(block, divisor)))]
}

/** Multiplies two elements of GF(256), the finite field that error correction uses. */
function multiply(one: number, other: number) {
  let product = 0
  for (let bit = 7; bit >= 0; bit--) product = (product << 1) ^ ((product >> 7) * 0x11d) ^ ((other >> bit & 1) * one)
  return product
}

function divisorOf(degree: number) {
  let divisor = [1]
  for (let power = 0, root = 1; power < degree; power++, root = multiply(root, 2))
    divisor = [...divisor, 0].map((factor, place) => factor ^ (place ? multiply(divisor[place - 1]!, root) : 0))
  return divisor.slice(1)
}

function remainder(data: number[], divisor: number[]) {
  let rest = divisor.map(() => 0)
  for (const byte of data) {
    const factor = byte ^ rest[0]!
    rest = [...rest.slice(1), 0].map((value, place) => value ^ multiply(divisor[place]!, factor))
  }
  return rest
}

function draw(size: number, data: number[]) {
  const grid = Array.from({ length: size }, () => Array<boolean | undefined>(size).fill(undefined))
  const set = (row: number, column: number, dark: boolean) => { if (row in grid && column >= 0 && column < size) grid[row]![column] = dark }

  /** Draws one of the nested squares by which a camera finds the code. */
  const drawEye = (row: number, column: number, rings: number, light: number[]) => {
    for (let down = -rings; down <= rings; down++)
      for (let right = -rings; right <= rings; right++)
        set(row + down, column + right, !light.includes(Math.max(Math.abs(down), Math.abs(right))))
  }
  for (let place = 0; place < size; place++) {
    set(6, place, place % 2 === 0)
    set(place, 6, place % 2 === 0)
  }
  for (const [row, column] of [[3, 3], [3, size - 4], [size - 4, 3]] as const) drawEye(row, column, 4, [2, 4])
  if (size > 21) drawEye(size - 7, size - 7, 2, [1])

  for (let bit = 0; bit < 15; bit++) {
    const dark = (format >> bit & 1) === 1
    set(bit < 6 ? bit : bit < 8 ? bit + 1 : size - 15 + bit, 8, dark)
    set(8, bit < 8 ? size - 1 - bit : bit === 8 ? 7 : 14 - bit, dark)
  }
  set(size - 8, 8, true)

  // The bits run up and down in strips of two columns, beginning on the right. Column 6, the timing pattern, is left
  // out.
  let bit = 0
  for (let strip = size - 1, up = true; strip > 0; strip -= 2, up = !up) {
    if (strip === 6) strip--
    for (let step = 0; step < size; step++) {
      const row = up ? size - 1 - step : step
      for (const column of [strip, strip - 1]) {
        if (grid[row]![column] !== undefined) continue
        const dark = (data[bit >> 3]! >> (7 - (bit & 7)) & 1) === 1
        grid[row]![column] = dark !== isMasked(row, column)
        bit++
      }
    }
  }
  return grid as boolean[][]
}
