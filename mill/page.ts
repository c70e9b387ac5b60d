/** One page of a list, as the back end sends it. */
export function pageOf<Row>(rows: readonly Row[], query: Record<string, string | undefined>) {
  const [current, size] = [Number(query.current ?? 1), Number(query.size ?? 10)]
  return { records: rows.slice((current - 1) * size, current * size), total: rows.length, current, size, pages: Math.ceil(rows.length / size) }
}
