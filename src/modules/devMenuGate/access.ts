import { api } from '@/client/serviceClient'
import { localStorage } from '@/state/storage/localStorage'
import { secureStorage } from '@/state/storage/secureStorage'

let isGranted = false

/**
 * True if the developer menu was unlocked on this device. Also checks `isGranted`, because `localStorage` can't save
 * the value if the storage is full.
 */
export const isDevMenuUnlocked = () => isGranted || localStorage.get('devMenuUnlocked') === true

/** Doesn't use `useMutation`, because the query cache would keep the password in memory. */
export async function unlockDevMenu(password: string) {
  const response = await api.v1.devMenu.unlock.mutate({ body: { password } }).catch(() => undefined)
  if (response?.status !== 200) return false
  isGranted = true
  localStorage.save('devMenuUnlocked', true)
  await secureStorage.save('devMenuPassword', password)
  return true
}
