import { shallowReactive } from 'vue'

/** The forms whose sending hasn't ended yet, by their names. It goes on when its page has gone. */
export const underWay = shallowReactive(new Set<string>())
