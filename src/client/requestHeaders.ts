import { DEV_PASSWORD_HEADER } from '@/contract/constants'
import { secureStorage } from '@/state/storage/secureStorage'
import { store } from '@/state/store'
import { getViewerId } from './requestingViewer'
import { resolveIdToken } from './resolveIdToken'
import { signIn } from './signIn'

/** Headers that can change while the app runs, so they are read for each request. */
export async function requestHeaders(): Promise<Record<string, string>> {
  const { persistedLocalData, user } = store.getState()
  const { language, timezoneOffset, visitorInfo, adData, regionCode } = persistedLocalData
  // Read the viewer's id before waiting for the token, because the viewer can change in the meantime.
  const viewer = signIn.currentUser()
  const userId = getViewerId()
  const backupToken = userId === user.userId ? user.backupIdToken : ''
  const token = (viewer && (await resolveIdToken(viewer))) ?? backupToken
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
    'user-id': userId,
    'visitor-id': visitorInfo.visitorId,
    'visit-id': visitorInfo.visitId,
    Authorization: `Bearer ${token}`,
    adid: adData.adId,
    adidfa: adData.platformAdId,
    ...Object.fromEntries(Object.entries(optional).filter(([, value]) => value)),
  }
}
