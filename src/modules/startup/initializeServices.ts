import { trackInfo } from '@/analytics/trackInfo'
import { trackingService } from '@/analytics/trackingService'
import { resolveVisitorInfo, sendVisitEvent } from '@/analytics/visits'
import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { queryClient } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import { api } from '@/client/serviceClient'
import type { LanguageCode } from '@/contract/languages'
import { adjustService } from '@/modules/attribution'
import { branchInitializer } from '@/modules/deepLinks'
import { selectShelvesRequest, shelvesQuery } from '@/modules/discovery'
import { getStoreCountryCode } from '@/state/platformFacts'
import { setStoreCountryCode, setVisitorInfo } from '@/state/slices/persistedLocalDataSlice'
import { store } from '@/state/store'

export async function initializeGenericServices() {
  trackInfo('init_services-started_generic')
  trackInfo('init_services-finished_generic')
}

async function storeStoreCountry() {
  const code = await getStoreCountryCode()
  if (code) store.dispatch(setStoreCountryCode(code))
}

interface Viewer {
  userId: string
  language: LanguageCode
}

/**
 * Starts the services that depend on the user or the language. Called again when one of them changes. Only waits for
 * the visitor info, and prefetches everything else in the background.
 */
export async function initializeUserDependentServices({ userId, language }: Viewer) {
  trackInfo('init_services-started_user_dependent')

  // A returning viewer's home screen has already requested the shelves. Don't cancel that request, because sending it
  // again would delay them.
  void queryClient.invalidateQueries({ queryKey: queryKeys.shelves.all._def }, { cancelRefetch: false })
  const request = selectShelvesRequest(store.getState())
  void queryClient.prefetchQuery(shelvesQuery({ userId, language, ...request }))

  const { visitId, visitorId } = await resolveVisitorInfo()
  store.dispatch(setVisitorInfo({ visitId, visitorId }))
  trackingService.initialize({
    ...cachedDeviceInfo.mapDeviceInfoToTrackingMetadata(),
    userId,
    visitId,
    visitorId,
    adid: store.getState().persistedLocalData.adData.adId,
    locale: language,
  })
  sendVisitEvent()
  void adjustService.initialize()
  storeStoreCountry().catch(() => {
    // Ignore the error, and keep the country that the previous launch has stored.
  })
  void queryClient.prefetchQuery({
    queryKey: queryKeys.wallet.get(userId).queryKey,
    queryFn: () => api.v2.profile.wallet.queryOrFail(),
  })
  void queryClient.prefetchQuery({
    queryKey: queryKeys.reward.getRewards(userId, language).queryKey,
    queryFn: () => api.v1.reward.getRewards.queryOrFail(),
  })
  void queryClient.invalidateQueries({ queryKey: queryKeys.user.validateDeviceTime().queryKey })
  branchInitializer.applyUserDataForTracking(userId)
  trackInfo('init_services-finished_user_dependent')
}
