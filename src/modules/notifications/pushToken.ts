import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { api } from '@/client/serviceClient'
import { getPushTokens } from '@/platform/pushes/pushTokens'
import type { PushTokens } from '@/platform/pushes/pushTokens.types'
import { setExpoPushToken } from '@/state/slices/userSlice'
import { localStorage } from '@/state/storage/localStorage'
import { secureStorage } from '@/state/storage/secureStorage'
import { store } from '@/state/store'

interface Registration {
  tokens: PushTokens | undefined
  screen: string
  isRevoked: boolean
}

async function registerPushToken({ tokens, screen, isRevoked }: Registration) {
  if (!store.getState().user.userId) return trackInfo('push_token-registration_skipped', { screen })
  // Anybody who knows a push token can send pushes to the device. So events and error reports only contain the types of
  // the tokens, such as "fcm".
  const tokenNames = Object.keys(tokens ?? {})
  try {
    const { deviceId } = cachedDeviceInfo
    const { status } = await api.v3.user.registerPushToken.mutate({
      body: {
        deviceId,
        pushRevoked: isRevoked,
        expoPushToken: tokens?.expo,
        fcmPushToken: tokens?.fcm,
        apnsPushToken: tokens?.apns,
      },
    })
    if (status !== 201) throw new Error(`Failed to register push token: Status ${status}`)
    const currentGranted = !isRevoked
    const previousGranted = localStorage.get('notificationsGranted')
    const change = { previousGranted, currentGranted }
    trackInfo('push_token-registered', { tokens: tokenNames, deviceId, screen, ...change })
    localStorage.save('notificationsGranted', currentGranted)
  } catch (error) {
    const extra = { screen, tokens: tokenNames, isRevoked }
    sendErrorToSentry({ name: 'RegisterPushTokenError', error, context: { extra } })
  }
}

/**
 * Registers the device's push tokens in the service, or revokes them if the permission isn't granted. Sends nothing if
 * the device never had a token.
 */
export async function refreshPushToken({ screen, granted }: { screen: string; granted: boolean }) {
  const previousToken = await secureStorage.get('pushToken')
  const tokens = granted ? await getPushTokens() : undefined
  const token = tokens?.expo || previousToken || ''
  void secureStorage.save('pushToken', token)
  if (!token) return
  store.dispatch(setExpoPushToken(token))
  await registerPushToken({ tokens, screen, isRevoked: !granted })
}
