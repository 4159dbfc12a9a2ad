import { useMemo } from 'react'
import type { PayloadOf } from '@/contract/flagDefinitions'
import type { LanguageCode } from '@/contract/languages'
import { useSafeVariant } from '@/flags/useSafeVariant'
import { useAppSelector } from '@/state/hooks'
import { selectCurrentLanguage } from '@/state/slices/persistedLocalDataSlice'

type Payload = PayloadOf<'featureUpdatesUserCalls'>

/** An empty text is valid, and hides its part of the invitation. */
const localize = (texts: Payload['headline'], language: LanguageCode) => texts?.[language] ?? texts?.en

function readConfig(payload: Payload, language: LanguageCode) {
  const { headline, popup_headline, popup_description, after_claim_title, after_claim_body } = payload
  return {
    headline: localize(headline, language),
    popupHeadline: localize(popup_headline, language),
    popupDescription: localize(popup_description, language),
    afterClaimTitle: localize(after_claim_title, language),
    afterClaimBody: localize(after_claim_body, language),
  }
}

/** Texts of the invitation to a call with the team, in the chosen language. */
export function useUpdatesUserCallsConfig() {
  const { isEnabled, payload } = useSafeVariant('featureUpdatesUserCalls')
  const language = useAppSelector(selectCurrentLanguage)
  return useMemo(
    () => ({
      isEnabled,
      config: payload ? readConfig(payload, language) : undefined,
      context: payload?.context,
      canItBeApplied: Boolean(payload?.headline && payload.popup_headline && payload.popup_description),
    }),
    [isEnabled, payload, language],
  )
}
