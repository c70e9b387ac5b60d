/** The same choice or load, telling more. What it tells is worked out whenever it is asked for. */
export const extend = <T extends object, More extends object>(known: T, more: More): T & More =>
  Object.create(known, Object.getOwnPropertyDescriptors(more))
