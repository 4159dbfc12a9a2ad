import { useAppSelector } from '@/state/hooks'

/** The consent card or a full-screen message lies over the whole app. */
export const useIsUnderModal = () =>
  useAppSelector(
    ({ oneTrust, session }) =>
      session.isIterableInAppMessageVisible || (oneTrust.isOneTrustEnabled && oneTrust.showConsentBanner),
  )
