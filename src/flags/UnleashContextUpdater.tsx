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

interface Context {
  userId?: string
  properties?: Record<string, string>
}

const isComplete = ({ userId, properties }: Context) =>
  Boolean(userId) && requiredProperties.every((name) => properties?.[name])

/** Returns the context for the next request. Values that aren't known yet keep their previous value. */
function mergeContext({ userId, properties }: Context, latest: Context): Context {
  const isNewViewer = Boolean(userId && latest.userId) && latest.userId !== userId
  // Wait until all required properties of a new viewer are known. Otherwise the flags would be requested twice.
  if (isNewViewer && !isComplete(latest)) return { userId, properties }
  return { userId: latest.userId || userId, properties: { ...properties, ...latest.properties } }
}

function updateContext(latest: Context) {
  const client = getUnleashClient()
  const { userId, properties } = client.getContext()
  const next = mergeContext({ userId, properties }, latest)
  if (JSON.stringify(next) !== JSON.stringify({ userId, properties })) client.updateContext(next)
  if (isComplete(next)) startUnleashClient()
}

/** Sends the viewer's properties to the flag service, and starts its client as soon as they are complete. */
export function UnleashContextUpdater() {
  const userId = useAppSelector((state) => state.user.userId)
  const properties = JSON.stringify(useProperties())

  useEffect(() => {
    const timer = setTimeout(
      () => updateContext({ userId, properties: JSON.parse(properties) }),
      UPDATE_DELAY_MS,
    )
    return () => clearTimeout(timer)
  }, [userId, properties])

  return null
}
