import type { World } from '../../world'
import { library } from './library'

/** All that people have said about films. */
export const filmComments = (world: World) => library(world).films.flatMap(({ comments }) => comments)
