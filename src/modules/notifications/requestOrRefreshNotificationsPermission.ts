type PermissionStatus = 'granted' | 'denied' | 'undetermined'

/** Pushes aren't built yet: answers as a device does that has none. `screen` names the caller. */
export async function requestOrRefreshNotificationsPermission(_: {
  screen: string
}): Promise<PermissionStatus> {
  return 'undetermined'
}
