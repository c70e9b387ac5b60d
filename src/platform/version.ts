/**
 * Whether only a restart of the app can load a missing part of its code. This is so if the server has a newer build,
 * or if loading the part has failed twice (`again`): older web views never request a failed part a second time.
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

/** Reloads the app. The same pages are open afterwards. */
export const reloadApp = () => location.reload()
