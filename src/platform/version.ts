/** Whether the server has another build of the app by now than the one that runs: the files of this one may be gone. */
export async function isOutdated() {
  const entry = document.querySelector('script[type=module]')?.getAttribute('src')
  try {
    const reply = await fetch(location.pathname, { cache: 'no-store' })
    return reply.ok && !!entry && !(await reply.text()).includes(entry)
  } catch {
    return false
  }
}

/** Loads the app anew; the open pages come back. */
export const reloadApp = () => location.reload()
