import { isConsentKnown } from '@/consent/consentServiceRequirements'
import { useAppSelector } from '@/state/hooks'

/**
 * Something lies over the whole app: the launch picture, which stays until consent has started, the consent card, the
 * preference centre behind it, a full-screen message or the update prompt.
 */
export const useIsUnderModal = () =>
  useAppSelector(
    (state) =>
      !isConsentKnown(state) ||
      state.oneTrust.showConsentBanner ||
      state.session.isIterableInAppMessageVisible ||
      state.session.isUpdatePromptVisible,
  )
