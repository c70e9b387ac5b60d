/**
 * The scenes in the photos of broken machines. They take turns: `photo-1` shows the first one, `photo-2` the second,
 * `photo-4` the first again.
 */
const scenes = ['bobbins', 'display', 'belt'] as const
export type Scene = typeof scenes[number]

const showing = (scene: Scene) => Array.from({ length: 4 }, (_, round) => `photo-${scenes.indexOf(scene) + 1 + round * scenes.length}`)
export const photosOf = { bobbins: showing('bobbins'), display: showing('display'), belt: showing('belt') }
