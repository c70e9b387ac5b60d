import type { World } from '../../world'
import { library } from './library'

/** All comments on films. */
export const filmComments = (world: World) => library(world).films.flatMap(({ comments }) => comments)
