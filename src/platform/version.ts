/**
 * Whether only a restart can load a part of the app: the server has a newer build, or the part failed `again`, since
 * older web views never request it a second time.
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

/** Reloads the app. The open pages come back. */
export const reloadApp = () => location.reload()
