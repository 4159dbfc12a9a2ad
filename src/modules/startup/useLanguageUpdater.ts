import { useEffect } from 'react'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackingService } from '@/analytics/trackingService'
import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { api } from '@/client/serviceClient'
import { useCurrentLanguage } from '@/flags/useCurrentLanguage'
import { getPreferredLocale, getTimeZone, setPageLanguage } from '@/platform/device/locale'
import { setRegionCode } from '@/state/slices/persistedLocalDataSlice'
import { store } from '@/state/store'
import { i18n } from '@/texts/i18n'

/** Passes the viewer's language to the texts, the analytics events and the service whenever it changes. */
export function useLanguageUpdater({ userId }: { userId: string }) {
  const language = useCurrentLanguage()

  useEffect(() => {
    i18n.changeLanguage(language)
    setPageLanguage(language)
    trackingService.setMetadata({ locale: language })
    const locale = getPreferredLocale()
    if (!userId || !locale) return
    const { languageCode, languageTag, regionCode } = locale
    if (regionCode) store.dispatch(setRegionCode(regionCode))
    api.v3.user.saveUserDevice
      .mutate({
        body: {
          deviceId: cachedDeviceInfo.deviceId,
          appLanguage: language,
          languageCode,
          languageTag,
          regionCode,
          // The service needs the name to know when daylight saving time starts and ends.
          timezone: getTimeZone(),
        },
      })
      .catch((error) =>
        sendErrorToSentry({
          name: 'UpdateDeviceLocaleError',
          error,
          context: { extra: { message: 'failed to update device locale data' } },
        }),
      )
  }, [language, userId])

  return { language }
}
