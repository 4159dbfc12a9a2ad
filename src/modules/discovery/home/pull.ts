import { useMemo } from 'react'
import { makeMutable, type SharedValue, withTiming } from 'react-native-reanimated'

/** The gesture that refreshes the list, in values that the drawing thread shares. */
export interface Pull {
  /** How far the list is scrolled. */
  scrollY: SharedValue<number>
  /** How far it is pulled down at its top. */
  negativeScrollY: SharedValue<number>
  /** The finger's way at which the pull began; 0 when there is none. */
  negativeTranslateYStart: SharedValue<number>
  /** Pulled far enough; stays until the refresh is over. */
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

export function letGo({ negativeScrollY, negativeTranslateYStart }: Pull) {
  'worklet'
  negativeScrollY.value = withTiming(0, { duration: 300 })
  negativeTranslateYStart.value = 0
}
