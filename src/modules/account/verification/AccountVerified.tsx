import { useEffect, useState } from 'react'
import { trackInfo } from '@/analytics/trackInfo'
import { closeScreen } from '@/components/closeScreen'
import { useUser } from '@/state/hooks'
import { useTranslation } from '@/texts/useTranslation'
import { VerificationSheet } from './VerificationSheet'

export function AccountVerified() {
  const { t } = useTranslation()
  const { email } = useUser()
  const [isLeaving, setIsLeaving] = useState(false)
  useEffect(() => trackInfo('account_verified-modal-show'), [])

  function close() {
    trackInfo('account_verified-modal-closed')
    closeScreen()
  }

  return (
    <VerificationSheet
      mark="check"
      title={t('email-verification:verified_title')}
      description={t('email-verification:verified_description', { email: email ?? '' })}
      buttonText={t('email-verification:continue')}
      hidden={isLeaving}
      onPress={() => setIsLeaving(true)}
      afterClose={close}
    />
  )
}
