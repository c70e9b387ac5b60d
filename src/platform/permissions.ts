const names = { camera: 'camera', microphone: 'microphone', location: 'geolocation' } as const

/** Whether the user, or the phone, has forbidden it for good. Where nobody can tell, only a try will. */
export async function isForbidden(permission: keyof typeof names) {
  try {
    const { state } = await navigator.permissions.query({ name: names[permission] as PermissionName })
    return state === 'denied'
  } catch {
    return false
  }
}
