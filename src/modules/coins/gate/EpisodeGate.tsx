import type { ViewStyle } from 'react-native'
import Animated, { useAnimatedStyle, useSharedValue, withSequence, withTiming } from 'react-native-reanimated'
import { BottomSheet } from '@/components/BottomSheet'
import { useIsLandscape } from '@/components/window'
import { announce } from '@/platform/device/screenReader'
import { useUser } from '@/state/hooks'
import { useTranslation } from '@/texts/useTranslation'
import { episodeBalanceFromCoins, useIsUserInEpisodePricing } from '../wallet/episodePricing'
import { GateContent } from './GateContent'
import { type EpisodeGateProps, useEpisodeGate } from './useEpisodeGate'

/**
 * Limits the browser's own gestures to vertical scrolling. Otherwise a horizontal drag on the gate would navigate back.
 */
const keepsSidewaysDrags = { touchAction: 'pan-y' } as ViewStyle

/** A sheet at the bottom of the player that offers to unlock the episode. The player behind it stays usable. */
export function EpisodeGate(props: EpisodeGateProps) {
  // The key resets the gate's state when another viewer signs in.
  return <GateSheet key={useUser().userId} {...props} />
}

function GateSheet(props: EpisodeGateProps) {
  const { shake, shakeStyle } = useShake()
  const announceBalance = useBalanceAnnouncement()
  const gate = useEpisodeGate({
    ...props,
    onInsufficientFunds(balance) {
      shake()
      announceBalance(balance)
    },
  })

  return (
    <BottomSheet
      hidden={!gate.isShown}
      noBackdrop
      disableGesture
      shouldNotGoBack
      containerStyle={useIsLandscape() && keepsSidewaysDrags}
    >
      <Animated.View style={[{ marginVertical: 'auto' }, shakeStyle]}>
        <GateContent gate={gate} />
      </Animated.View>
    </BottomSheet>
  )
}

/** Announces the balance if it is too small, because screen reader users can't see the gate shake. */
function useBalanceAnnouncement() {
  const { t } = useTranslation()
  const isInEpisodePricing = useIsUserInEpisodePricing()
  return (balance: number) => {
    const amount = isInEpisodePricing
      ? t('ui:episode_count', { count: episodeBalanceFromCoins(balance) })
      : t('ui:coins_amount', { amount: balance })
    announce(`${t('ui:balance')}: ${amount}`)
  }
}

/** Shakes the gate to show that the balance is too small. */
function useShake() {
  const shift = useSharedValue(0)
  return {
    shakeStyle: useAnimatedStyle(() => ({ transform: [{ translateX: shift.value }] })),
    shake() {
      shift.value = withSequence(...[8, -8, 5, -5, 0].map((to) => withTiming(to, { duration: 60 })))
    },
  }
}
