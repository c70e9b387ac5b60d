/**
 * Returns an object that inherits everything from `known` and adds to it. Getters of both objects are evaluated at
 * each access.
 */
export const extend = <T extends object, More extends object>(known: T, more: More): T & More =>
  Object.create(known, Object.getOwnPropertyDescriptors(more))
