import { useEffect } from 'react'
import { cachedDeviceInfo, isTablet } from '@/client/cachedDeviceInfo'
import { useAppSelector } from '@/state/hooks'
import {
  selectCurrentLanguage,
  selectRegionCode,
  selectStoreCountryCode,
} from '@/state/slices/persistedLocalDataSlice'
import type { RootState } from '@/state/store'
import { getUnleashClient, startUnleashClient } from './unleashClient'

const UPDATE_DELAY_MS = 300

/** The first request for flags waits for these properties, because the service uses them to assign variants. */
const requiredProperties = ['appVersion', 'language', 'userCreationDate_YYYYMMDDhhmmss', 'acquisitionType']

/** Formats a UTC time like "20240131235959". */
const toDigits = (time: string) => new Date(time).toISOString().replace(/\D/g, '').slice(0, 14)

/** The latest deep link since the app was launched. */
const recentDeeplinkSelector = (state: RootState) => state.session.sessionDeeplinks[0]

function useProperties() {
  const { userId, dbMetadata } = useAppSelector((state) => state.user)
  const deeplink = useAppSelector(recentDeeplinkSelector)
  const properties = {
    userCreationDate_YYYYMMDDhhmmss: userId && dbMetadata?.createdAt && toDigits(dbMetadata.createdAt),
    language: useAppSelector(selectCurrentLanguage),
    regionCode: useAppSelector(selectRegionCode),
    appVersion: cachedDeviceInfo.appVersion,
    deviceType: isTablet ? 'tablet' : 'mobile',
    storeCountryCode: useAppSelector(selectStoreCountryCode),
    acquisitionType:
      deeplink?.isFirstSession === true && deeplink.isMarketing === true ? 'campaign' : 'organic',
  }
  return Object.fromEntries(Object.entries(properties).filter(([, value]) => value)) as Record<string, string>
}

/** Updates the properties that the flag service receives. Missing properties keep their previous value. */
function updateContext(userId: string, properties: Record<string, string>) {
  const client = getUnleashClient()
  const current = client.getContext()
  // Wait until all required properties of a new viewer are known. Otherwise the flags would be requested twice.
  const isNewViewer = userId !== '' && userId !== (current.userId ?? userId)
  if (isNewViewer && !requiredProperties.every((name) => properties[name])) return
  const next = {
    userId: userId || current.userId,
    properties: { ...current.properties, ...properties },
  }
  const hasChanged =
    JSON.stringify(next) !== JSON.stringify({ userId: current.userId, properties: current.properties })
  if (hasChanged) client.updateContext(next)
  if (next.userId && requiredProperties.every((name) => next.properties[name])) startUnleashClient()
}

/** Sends the viewer's properties to the flag service, and starts its client as soon as they are complete. */
export function UnleashContextUpdater() {
  const userId = useAppSelector((state) => state.user.userId)
  const properties = JSON.stringify(useProperties())

  useEffect(() => {
    const timer = setTimeout(() => updateContext(userId, JSON.parse(properties)), UPDATE_DELAY_MS)
    return () => clearTimeout(timer)
  }, [userId, properties])

  return null
}
