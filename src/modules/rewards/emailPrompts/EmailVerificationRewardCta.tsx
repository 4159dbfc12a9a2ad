import { router } from 'expo-router'
import { StyleSheet } from 'react-native'
import { trackInfo } from '@/analytics/trackInfo'
import { Box } from '@/components/Box'
import { colors } from '@/components/colors'
import { PressableOpacity } from '@/components/PressableOpacity'
import { QnvCoin } from '@/components/QnvCoin'
import { Text } from '@/components/Text'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { VERIFIED_EMAIL_COINS_REWARD } from '@/state/appConstants'
import { useAppSelector, useUser } from '@/state/hooks'
import { useTranslation } from '@/texts/useTranslation'
import { CoinsBurst } from '../art/CoinsBurst'
import { startVerification } from './startVerification'

const COIN_SCALE = 1.5
const COIN_SIZE = 25 * COIN_SCALE
const BURST_SIZE = 100

/**
 * Offers coins for verifying the email address or signing in. If `shouldDelay` is set, it is hidden until the viewer
 * has seen the countdown screen.
 */
export function EmailVerificationRewardCta() {
  const { t } = useTranslation()
  const { userId, hasProviderIdentity } = useUser()
  const { isVariant, payload } = useSafeABTest('testEmailVerificationV2')
  const hasSeenCountdown = useAppSelector((state) => state.persistedLocalData.countdownScreen.shown)
  const isDue = !payload?.shouldDelay || hasSeenCountdown
  if (!userId || !isVariant || !payload?.shouldShowHomescreenIcon || !isDue) return null

  function open() {
    trackInfo('coins-animation-clicked', { variant: hasProviderIdentity ? 'verify' : 'sign_in' })
    if (hasProviderIdentity) startVerification()
    else router.push({ pathname: '/sign-in', params: { source: 'email-verification-cta' } })
  }
  const coins = VERIFIED_EMAIL_COINS_REWARD
  return (
    <PressableOpacity onPress={open} activeOpacity={0.8} style={styles.pill}>
      <Text size="sm" weight="semibold" selectable={false}>
        {hasProviderIdentity
          ? t('email-verification:verify', { coins })
          : t('email-verification:sign_in', { coins })}
      </Text>
      <Box position="absolute" right={(COIN_SIZE - BURST_SIZE) / 2} pointerEvents="none">
        <CoinsBurst size={BURST_SIZE} />
      </Box>
      <Box position="absolute" right={0}>
        <QnvCoin scale={COIN_SCALE} />
      </Box>
    </PressableOpacity>
  )
}

const styles = StyleSheet.create({
  pill: {
    justifyContent: 'center',
    height: 30,
    borderRadius: 15,
    paddingLeft: 14,
    paddingRight: COIN_SIZE + 6,
    backgroundColor: colors.dark.accent.primary,
  },
})
