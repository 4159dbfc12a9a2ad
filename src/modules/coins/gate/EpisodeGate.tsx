import type { ViewStyle } from 'react-native'
import Animated, { useAnimatedStyle, useSharedValue, withSequence, withTiming } from 'react-native-reanimated'
import { BottomSheet } from '@/components/BottomSheet'
import { useIsLandscape } from '@/components/window'
import { announce } from '@/platform/device/screenReader'
import { useUser } from '@/state/hooks'
import { useTranslation } from '@/texts/useTranslation'
import { episodeBalanceFromCoins, useIsUserInEpisodePricing } from '../wallet/episodePricing'
import { GateContent } from './GateContent'
import { useAutoUnlockNext } from './useAutoUnlockNext'
import { type EpisodeGateProps, useEpisodeGate } from './useEpisodeGate'

/** Without this, browsers treat a horizontal drag on the gate as a back gesture. */
const keepsSidewaysDrags = { touchAction: 'pan-y' } as ViewStyle

/** A sheet that offers to unlock the episode. The player behind it stays usable. */
export function EpisodeGate(props: EpisodeGateProps) {
  // Reset for another viewer.
  return <GateSheet key={useUser().userId} {...props} />
}

function GateSheet({ nextEpisode, ...props }: EpisodeGateProps) {
  const { shake, shakeStyle } = useShake()
  const announceBalance = useBalanceAnnouncement()
  const gate = useEpisodeGate({
    ...props,
    onInsufficientFunds(balance) {
      shake()
      announceBalance(balance)
    },
  })
  useAutoUnlockNext({ ...props, nextEpisode, coinsBalance: gate.coinsBalance })

  return (
    <BottomSheet
      key={gate.sheetNumber}
      hidden={!gate.isShown}
      afterOpen={gate.onSheetOpened}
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

/** For screen readers, in place of the animation. */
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
