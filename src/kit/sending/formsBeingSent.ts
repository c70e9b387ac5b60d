import { shallowReactive } from 'vue'

/** Names of the forms whose sending hasn't ended. Sending goes on after the user has left the page. */
export const formsBeingSent = shallowReactive(new Set<string>())
