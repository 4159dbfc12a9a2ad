import { useEffect } from 'react'
import { StyleSheet } from 'react-native'
import { trackInfo } from '@/analytics/trackInfo'
import { colors } from '@/components/colors'
import { PressableOpacity } from '@/components/PressableOpacity'
import { Text } from '@/components/Text'
import { VERIFIED_EMAIL_COINS_REWARD } from '@/state/appConstants'
import { useUser } from '@/state/hooks'
import { useTranslation } from '@/texts/useTranslation'
import { EmailIcon } from '../art/EmailIcon'
import { startVerification } from './startVerification'

export function EmailVerificationRewardCtaV3() {
  const { t } = useTranslation()
  const { userId } = useUser()
  useEffect(() => trackInfo('email-verification-v3-banner-shown'), [])
  if (!userId) return null

  function open() {
    trackInfo('email-verification-v3-banner-clicked')
    startVerification()
  }
  return (
    <PressableOpacity onPress={open} activeOpacity={0.8} style={styles.banner}>
      <EmailIcon width={20} height={18} />
      <Text size="xs" weight="semibold" textTransform="uppercase" selectable={false} flexShrink={1}>
        {t('email-verification:verifyV3', { coins: VERIFIED_EMAIL_COINS_REWARD })}
      </Text>
    </PressableOpacity>
  )
}

const styles = StyleSheet.create({
  banner: {
    flexShrink: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingVertical: 5,
    paddingHorizontal: 8,
    borderRadius: 5,
    backgroundColor: colors.dark.legible.raspberry,
  },
})
