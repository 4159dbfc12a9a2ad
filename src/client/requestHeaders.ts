import { DEV_PASSWORD_HEADER } from '@/contract/constants'
import { secureStorage } from '@/state/storage/secureStorage'
import { store } from '@/state/store'
import { resolveIdToken } from './resolveIdToken'
import { signIn } from './signIn'

/** What may change during a run, read anew for each request. */
export async function requestHeaders(): Promise<Record<string, string>> {
  const { persistedLocalData, user } = store.getState()
  const { language, timezoneOffset, visitorInfo, adData, regionCode } = persistedLocalData
  const token = (await resolveIdToken()) ?? user.backupIdToken
  const optional = {
    [DEV_PASSWORD_HEADER]: await secureStorage.get('devMenuPassword'),
    idfa: adData.idfa,
    idfv: adData.idfv,
    google_adid: adData.googleAdId,
    regionCode,
  }
  return {
    language,
    timezone: String(timezoneOffset),
    'user-id': signIn.currentUser()?.uid || user.userId,
    'visitor-id': visitorInfo.visitorId,
    'visit-id': visitorInfo.visitId,
    Authorization: `Bearer ${token}`,
    adid: adData.adId,
    adidfa: adData.platformAdId,
    ...Object.fromEntries(Object.entries(optional).filter(([, value]) => value)),
  }
}
