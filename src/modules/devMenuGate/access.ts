import { api } from '@/client/serviceClient'
import { localStorage } from '@/state/storage/localStorage'
import { secureStorage } from '@/state/storage/secureStorage'

let isGranted = false

/** True on an install where a developer's code was accepted once, and in this run also if the device couldn't keep it. */
export const isDevMenuUnlocked = () => isGranted || localStorage.get('devMenuUnlocked') === true

/**
 * Asks the service about a code, which then goes into the secure store alone. A call of its own: the query cache would
 * hold what was typed.
 */
export async function unlockDevMenu(password: string) {
  const answer = await api.v1.devMenu.unlock.mutate({ body: { password } }).catch(() => undefined)
  if (answer?.status !== 200) return false
  isGranted = true
  localStorage.save('devMenuUnlocked', true)
  await secureStorage.save('devMenuPassword', password)
  return true
}
