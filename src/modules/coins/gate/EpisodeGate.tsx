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
import { useUnlockAhead } from './useUnlockAhead'

/** As the movie under it: elsewhere a browser takes such a drag for the way back. */
const keepsSidewaysDrags = { touchAction: 'pan-y' } as ViewStyle

/** What a viewer meets at a locked episode. The player stays in view and in use behind it. */
export function EpisodeGate(props: EpisodeGateProps) {
  // The next one goes on with nothing that the last one has chosen or begun here.
  return <ViewersGate key={useUser().userId} {...props} />
}

function ViewersGate({ nextEpisode, ...props }: EpisodeGateProps) {
  const { nudge, nudgeStyle } = useNudge()
  const sayBalance = useSpokenBalance()
  const gate = useEpisodeGate({
    ...props,
    onRefusal(balance) {
      nudge()
      sayBalance(balance)
    },
  })
  useUnlockAhead({ ...props, nextEpisode, coinsBalance: gate.coinsBalance })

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
      <Animated.View style={[{ marginVertical: 'auto' }, nudgeStyle]}>
        <GateContent gate={gate} />
      </Animated.View>
    </BottomSheet>
  )
}

/** For those who don't see the gate shake its head. */
function useSpokenBalance() {
  const { t } = useTranslation()
  const isInEpisodePricing = useIsUserInEpisodePricing()
  return (balance: number) => {
    const amount = isInEpisodePricing
      ? t('ui:episode_count', { count: episodeBalanceFromCoins(balance) })
      : t('ui:coins_amount', { amount: balance })
    announce(`${t('ui:balance')}: ${amount}`)
  }
}

/** Shakes its head: the balance is too small. */
function useNudge() {
  const shift = useSharedValue(0)
  return {
    nudgeStyle: useAnimatedStyle(() => ({ transform: [{ translateX: shift.value }] })),
    nudge() {
      shift.value = withSequence(...[8, -8, 5, -5, 0].map((to) => withTiming(to, { duration: 60 })))
    },
  }
}
