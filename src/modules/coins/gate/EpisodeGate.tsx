import Animated, { useAnimatedStyle, useSharedValue, withSequence, withTiming } from 'react-native-reanimated'
import { BottomSheet } from '@/components/BottomSheet'
import { GateContent } from './GateContent'
import { type EpisodeGateProps, useEpisodeGate } from './useEpisodeGate'
import { useUnlockAhead } from './useUnlockAhead'

/** What a viewer meets at a locked episode. The player stays in view and in use behind it. */
export function EpisodeGate({ nextEpisode, ...props }: EpisodeGateProps) {
  const { nudge, nudgeStyle } = useNudge()
  const gate = useEpisodeGate({ ...props, onRefusal: nudge })
  useUnlockAhead({ ...props, nextEpisode, coinsBalance: gate.coinsBalance })

  return (
    <BottomSheet
      hidden={!gate.isShown}
      afterOpen={gate.onSheetOpened}
      noBackdrop
      disableGesture
      shouldNotGoBack
    >
      <Animated.View style={nudgeStyle}>
        <GateContent gate={gate} />
      </Animated.View>
    </BottomSheet>
  )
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
