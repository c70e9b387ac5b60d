/**
 * A count of one entry in a list of counts. The back end may leave out entries with nothing to count, so these are 0.
 * The count is unknown without the list, or if the entry comes without it.
 */
export function countIn<Name extends string, Entry extends { [N in Name]?: number }>(
  entries: readonly Entry[] | undefined, isWanted: (entry: Entry) => boolean, name: Name,
): number | undefined {
  const entry = entries?.find(isWanted)
  return entry ? entry[name] : entries && 0
}
