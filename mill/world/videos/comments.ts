/*
 * Joins all films' comments into one list, the newest film's first.
 */
import type { World } from '../../world'
import { library } from './library'

export const filmComments = (world: World) => library(world).films.flatMap(({ comments }) => comments)
