import { useMemo } from 'react'
import { makeMutable, type SharedValue, useAnimatedReaction, withTiming } from 'react-native-reanimated'
import { scheduleOnRN } from 'react-native-worklets'
import { isiPhoneXOrHigher } from '@/components/window'
import { useSafeABTest } from '@/flags/useSafeABTest'

/** State of the pull-to-refresh gesture. Shared values, because animations read them on the UI thread. */
export interface Pull {
  scrollY: SharedValue<number>
  /** Distance in points by which the list is pulled down beyond its top. */
  negativeScrollY: SharedValue<number>
  /** Distance that the finger had moved when the list reached its top and the pull began. 0 if there is no pull. */
  negativeTranslateYStart: SharedValue<number>
  /** True once the list was pulled far enough to refresh it, until the refresh has finished. */
  refetchOnRelease: SharedValue<boolean>
}

/** Calls `refetch` when the viewer releases the list after pulling it down by at least `threshold` points. */
export function usePull(refetch: () => Promise<unknown>) {
  const pull: Pull = useMemo(
    () => ({
      scrollY: makeMutable(0),
      negativeScrollY: makeMutable(0),
      negativeTranslateYStart: makeMutable(0),
      refetchOnRelease: makeMutable(false),
    }),
    [],
  )
  const { negativeScrollY, negativeTranslateYStart, refetchOnRelease } = pull
  const { isVariant } = useSafeABTest('testEmailVerificationV2')
  const besideNotch = isVariant ? 100 : 57
  const threshold = isiPhoneXOrHigher() ? besideNotch : 32

  useAnimatedReaction(
    () => negativeScrollY.value >= threshold,
    (isFarEnough, wasFarEnough) => {
      if (isFarEnough && !wasFarEnough) refetchOnRelease.value = true
    },
  )

  async function refresh() {
    await refetch()
    refetchOnRelease.value = false
  }
  useAnimatedReaction(
    () => refetchOnRelease.value && negativeTranslateYStart.value === 0,
    (isReleased, wasReleased) => {
      if (isReleased && !wasReleased) scheduleOnRN(refresh)
    },
  )
  return { pull, threshold }
}

export function pullTo({ scrollY, negativeScrollY, negativeTranslateYStart }: Pull, translationY: number) {
  'worklet'
  if (scrollY.value > 0) return
  if (negativeTranslateYStart.value === 0) negativeTranslateYStart.value = translationY
  negativeScrollY.value = translationY - negativeTranslateYStart.value
}

export function releasePull({ negativeScrollY, negativeTranslateYStart }: Pull) {
  'worklet'
  negativeScrollY.value = withTiming(0, { duration: 300 })
  negativeTranslateYStart.value = 0
}
