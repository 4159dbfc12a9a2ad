import { useEffect } from 'react'
import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { queryClient } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import { hasDecided } from '@/consent/mayTrack'
import type { IterableProfile } from '@/contract/records/iterable'
import type { ClientUserMetadata } from '@/contract/records/user'
import { useCurrentLanguage } from '@/flags/useCurrentLanguage'
import { getTimeZone } from '@/platform/device/locale'
import { useAppSelector } from '@/state/hooks'
import { selectRegionCode, selectStoreCountryCode } from '@/state/slices/persistedLocalDataSlice'
import { localStorage } from '@/state/storage/localStorage'
import { isCrmBackendControlGroup } from './isCrmBackendControlGroup'
import { sendEvent, updateUserProfile } from './sendToCrm'

/**
 * Reports each launch and each change of the viewer's profile to the CRM, once the viewer and their consent are known.
 */
export function IterableActivityUpdater() {
  const isDecided = useAppSelector((state) => hasDecided('iterable', state))
  const isViewerKnown = useAppSelector((state) => state.user.email !== '')
  return isDecided && isViewerKnown && <ActivityUpdater />
}

function ActivityUpdater() {
  const { userId, email, dbMetadata } = useAppSelector((state) => state.user)
  // Read the metadata from the query cache, because the store receives it later.
  const cachedMetadata = queryClient.getQueryData<{ body: ClientUserMetadata }>(
    queryKeys.user.dbUserMetadata(userId).queryKey,
  )
  const profile: Partial<IterableProfile> = {
    userId,
    email: email ?? '',
    language: useCurrentLanguage(),
    platform: cachedDeviceInfo.osName,
    appVersion: cachedDeviceInfo.appVersion,
    lastScreenString: useAppSelector((state) => state.session.currentScreen),
    isCrmBackendControlGroup: isCrmBackendControlGroup(userId),
    timeZone: getTimeZone(),
    storeCountryCode: useAppSelector(selectStoreCountryCode),
    regionCode: useAppSelector(selectRegionCode),
    emailVerified: Boolean((dbMetadata ?? cachedMetadata?.body)?.emailVerifiedAt),
  }
  const profileText = JSON.stringify(profile)

  // biome-ignore lint/correctness/useExhaustiveDependencies: once per launch, for the first viewer
  useEffect(() => {
    if (userId) void sendEvent({ eventName: 'appLaunch' })
    if (localStorage.get('firstInstallEventSent')) return
    localStorage.save('firstInstallEventSent', true)
    void sendEvent({ eventName: 'firstInstall', dataFields: { installDate: new Date().toISOString() } })
  }, [])

  useEffect(() => {
    const fields: Partial<IterableProfile> = JSON.parse(profileText)
    if (fields.userId) void updateUserProfile({ ...fields, lastActive: new Date().toISOString() })
  }, [profileText])

  return null
}
