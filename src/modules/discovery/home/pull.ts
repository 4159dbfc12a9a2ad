import { useMemo } from 'react'
import { makeMutable, type SharedValue, withTiming } from 'react-native-reanimated'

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

export const usePull = (): Pull =>
  useMemo(
    () => ({
      scrollY: makeMutable(0),
      negativeScrollY: makeMutable(0),
      negativeTranslateYStart: makeMutable(0),
      refetchOnRelease: makeMutable(false),
    }),
    [],
  )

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
