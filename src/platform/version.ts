/**
 * Whether only a new start of the app brings a part that did not arrive, and can do so: the server has another build by now,
 * or the part failed `again`, for older web views never ask a second time.
 */
export async function needsNewStart(again = false) {
  const entry = document.querySelector('script[type=module]')?.getAttribute('src')
  try {
    const reply = await fetch(location.pathname, { cache: 'no-store' })
    return reply.ok && (again || !!entry && !(await reply.text()).includes(entry))
  } catch {
    return false
  }
}

/** Loads the app anew; the open pages come back. */
export const reloadApp = () => location.reload()
