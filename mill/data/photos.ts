/** Photos of broken machines. The three scenes take turns: `mill/samples/photo-1.jpg` and so on. */
const scenes = ['bobbins', 'display', 'belt'] as const
export type Scene = typeof scenes[number]

const showing = (scene: Scene) => Array.from({ length: 4 }, (_, round) => `photo-${scenes.indexOf(scene) + 1 + round * scenes.length}`)
export const photosOf = { bobbins: showing('bobbins'), display: showing('display'), belt: showing('belt') }
