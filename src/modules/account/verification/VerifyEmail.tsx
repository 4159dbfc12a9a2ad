import { useLocalSearchParams } from 'expo-router'
import { useEffect } from 'react'
import { trackInfo } from '@/analytics/trackInfo'
import { closeScreen } from '@/components/closeScreen'
import { episodeBalanceFromCoins, useIsUserInEpisodePricing } from '@/modules/coins'
import { canOpenMailApp, openMailApp } from '@/platform/links/mailApp'
import { VERIFIED_EMAIL_COINS_REWARD } from '@/state/appConstants'
import { useUser } from '@/state/hooks'
import { useTranslation } from '@/texts/useTranslation'
import { VerificationSheet } from './VerificationSheet'

/** Asks the viewer to open the link in the verification email. */
export function VerifyEmail() {
  const { t } = useTranslation()
  const { source } = useLocalSearchParams<{ source?: string }>()
  const { email } = useUser()
  const isInEpisodePricing = useIsUserInEpisodePricing()
  useEffect(() => trackInfo('verify_email-modal-show', { source }), [source])

  function openInbox() {
    trackInfo('verify_email-open_email_app-clicked', { source })
    openMailApp().catch(() => {
      // Keep the sheet open if the device has no email app.
    })
  }

  function close() {
    trackInfo('verify_email-modal-closed', { source })
    closeScreen()
  }

  const coins = VERIFIED_EMAIL_COINS_REWARD
  return (
    <VerificationSheet
      mark="lines"
      title={
        isInEpisodePricing
          ? t('email-verification:unverified_title_episodes', { count: episodeBalanceFromCoins(coins) })
          : t('email-verification:unverified_title', { coins })
      }
      description={t('email-verification:unverified_description', { email: email ?? '' })}
      buttonText={canOpenMailApp ? t('email-verification:open_email_app') : undefined}
      onPress={openInbox}
      afterClose={close}
    />
  )
}
