const scenes = { bobbins, display, belt }
export type Scene = keyof typeof scenes
const order = Object.keys(scenes) as Scene[]

/** Pictures as people take them of broken machines, the scenes in turn. */
export const photoIds = Array.from({ length: 24 }, (_, place) => `photo-${place + 1}`)
const showing = (scene: Scene) => photoIds.filter((_, place) => order[place % order.length] === scene)
export const photosOf = { bobbins: showing('bobbins'), display: showing('display'), belt: showing('belt') }

const yarns = ['#f4efe2', '#e8dcc0', '#dfe9f2', '#f2dfe0']
const lights = ['#5b6b7d', '#6d6558', '#4f6a66', '#71707a']

/** Draws one of them, the same each time. */
export function drawPhoto(id: string) {
  const number = photoIds.indexOf(id)
  const scene = scenes[order[number % order.length]!](number)
  return `<svg xmlns="http://www.w3.org/2000/svg" width="960" height="1280" viewBox="0 0 960 1280"><defs>`
    + `<radialGradient id="lamp" cy=".2" r="1"><stop stop-color="${lights[number % lights.length]}"/><stop offset="1" stop-color="#161b22"/></radialGradient>`
    + `<linearGradient id="steel"><stop stop-color="#39424d"/><stop offset=".4" stop-color="#c3ccd6"/><stop offset="1" stop-color="#39424d"/></linearGradient>`
    + `</defs><rect width="960" height="1280" fill="url(#lamp)"/>${scene}</svg>`
}

/** A row of bobbins, one of them bare. */
function bobbins(number: number) {
  const bare = 1 + number % 4
  const yarn = yarns[number % yarns.length]
  const bobbins = Array.from({ length: 6 }, (_, place) => {
    const x = 60 + place * 150
    const cop = place === bare ? '' : `<path d="M${x - 14} 420L${x - 46} 620V900H${x + 46}V620L${x + 14} 420Z" fill="${yarn}"/>`
    return `<rect x="${x - 12}" y="330" width="24" height="640" fill="url(#steel)"/>${cop}`
  })
  return `${bobbins.join('')}<rect y="900" width="960" height="70" fill="url(#steel)"/><rect y="1060" width="960" height="40" fill="#0d1116"/>`
}

/** The machine's own screen with an error on it. */
function display(number: number) {
  return `<g transform="rotate(${number % 5 - 2} 480 640)"><rect x="120" y="340" width="720" height="560" rx="28" fill="url(#steel)"/>`
  + `<rect x="165" y="385" width="630" height="400" fill="#0e2a47"/><rect x="165" y="385" width="630" height="84" fill="#c62828"/>`
  + `<text x="480" y="446" fill="#fff" font-size="52" font-family="sans-serif" text-anchor="middle">ALARM E${100 + number * 7}</text>`
  + Array.from({ length: 4 }, (_, line) => `<rect x="205" y="${520 + line * 58}" width="${330 + number * 37 * (line + 1) % 220}" height="20" fill="#7fb2e5"/>`).join('')
  + `<circle cx="250" cy="842" r="26" fill="#2e7d32"/><circle cx="710" cy="842" r="26" fill="#c62828"/></g>`
}

/** Two wheels whose belt has come off. */
function belt(number: number) {
  const wheel = (x: number, y: number, size: number) =>
    `<circle cx="${x}" cy="${y}" r="${size}" fill="url(#steel)"/><circle cx="${x}" cy="${y}" r="${size / 4}" fill="#161b22"/>`
  return `${wheel(300, 460, 190)}${wheel(660, 880, 130)}`
    + `<path d="M110 470Q${40 + number * 9} 900 420 1120T860 900" fill="none" stroke="#1b1208" stroke-width="34" stroke-linecap="round"/>`
}
