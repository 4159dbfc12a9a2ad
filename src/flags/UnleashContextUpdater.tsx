import { useEffect } from 'react'
import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { useAppSelector } from '@/state/hooks'
import {
  selectCurrentLanguage,
  selectRegionCode,
  selectStoreCountryCode,
} from '@/state/slices/persistedLocalDataSlice'
import type { RootState } from '@/state/store'
import { getUnleashClient, startUnleashClient } from './unleashClient'

const PUSH_DELAY = 300

/** Without these the service would assign variants that change a moment later. */
const requiredProperties = ['appVersion', 'language', 'userCreationDate_YYYYMMDDhhmmss', 'acquisitionType']

/** Such as "20240131235959", in UTC. */
const toDigits = (time: string) => new Date(time).toISOString().replace(/\D/g, '').slice(0, 14)

/** The newest link of this run. */
const recentDeeplinkSelector = (state: RootState) => state.session.sessionDeeplinks[0]

function useProperties() {
  const { userId, dbMetadata } = useAppSelector((state) => state.user)
  const deeplink = useAppSelector(recentDeeplinkSelector)
  const properties = {
    userCreationDate_YYYYMMDDhhmmss: userId && dbMetadata?.createdAt && toDigits(dbMetadata.createdAt),
    language: useAppSelector(selectCurrentLanguage),
    regionCode: useAppSelector(selectRegionCode),
    appVersion: cachedDeviceInfo.appVersion,
    deviceType: cachedDeviceInfo.isTablet === 'true' ? 'tablet' : 'mobile',
    storeCountryCode: useAppSelector(selectStoreCountryCode),
    acquisitionType:
      deeplink?.isFirstSession === true && deeplink.isMarketing === true ? 'campaign' : 'organic',
  }
  return Object.fromEntries(Object.entries(properties).filter(([, value]) => value)) as Record<string, string>
}

/** What isn't known (any more) keeps its last value. */
function pushContext(userId: string, properties: Record<string, string>) {
  const client = getUnleashClient()
  const current = client.getContext()
  // The next viewer's flags are asked for once, when as much is known of them as was of the last one.
  const isAnother = userId !== '' && userId !== (current.userId ?? userId)
  if (isAnother && !requiredProperties.every((name) => properties[name])) return
  const next = {
    userId: userId || current.userId,
    properties: { ...current.properties, ...properties },
  }
  const isNew =
    JSON.stringify(next) !== JSON.stringify({ userId: current.userId, properties: current.properties })
  if (isNew) client.updateContext(next)
  if (next.userId && requiredProperties.every((name) => next.properties[name])) startUnleashClient()
}

/** Tells the flag service who the viewer is, and asks it for the first time when enough is known. */
export function UnleashContextUpdater() {
  const userId = useAppSelector((state) => state.user.userId)
  const properties = JSON.stringify(useProperties())

  useEffect(() => {
    const timer = setTimeout(() => pushContext(userId, JSON.parse(properties)), PUSH_DELAY)
    return () => clearTimeout(timer)
  }, [userId, properties])

  return null
}
