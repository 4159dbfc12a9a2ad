import { LinearGradient } from 'expo-linear-gradient'
import { useEffect, useState } from 'react'
import { StyleSheet, useWindowDimensions, View } from 'react-native'
import Animated, { useReducedMotion } from 'react-native-reanimated'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { colors } from '@/components/colors'
import { SCREEN_PADDING } from '@/state/appConstants'
import { getHeaderHeight } from '../header/headerHeight'
import { defaultCoverSize } from './coverSize'

const FADE_MS = 200
const COVER_GAP = 10

const { from: grey } = colors.dark.shimmerPlaceholder
const shine = {
  animationName: {
    from: { transform: [{ translateX: '-100%' }] },
    to: { transform: [{ translateX: '100%' }] },
  },
  animationDuration: 1200,
  animationIterationCount: 'infinite',
  animationTimingFunction: 'linear',
} as const

/**
 * A grey placeholder that covers the carousel and the shelves until their first images have loaded. A single shine
 * crosses the whole placeholder, because a separate animation for each part would slow down every launch.
 */
export function HomeSkeleton({ isHidden }: { isHidden: boolean }) {
  const [hasFaded, setHasFaded] = useState(isHidden)
  useEffect(() => {
    const timer = setTimeout(() => setHasFaded(isHidden), isHidden ? FADE_MS : 0)
    return () => clearTimeout(timer)
  }, [isHidden])

  const { top: safeAreaTop } = useSafeAreaInsets()
  const hasReducedMotion = useReducedMotion()
  const covers = [
    ...Array(Math.ceil(useWindowDimensions().width / (defaultCoverSize.width + COVER_GAP))).keys(),
  ]
  const height = getHeaderHeight({
    hasPromotedSeries: true,
    isSmallerPromoCovers: false,
    isUpdateFontsAndSpacingVariant: false,
    safeAreaTop,
  })
  if (isHidden && hasFaded) return null
  return (
    <Animated.View
      aria-hidden
      style={[
        styles.cover,
        {
          opacity: isHidden ? 0 : 1,
          pointerEvents: isHidden ? 'none' : 'auto',
          // Fade out with a transition. An exiting animation would measure and copy the whole placeholder during the
          // launch.
          transitionProperty: 'opacity',
          transitionDuration: FADE_MS,
        },
      ]}
    >
      <View style={[styles.carousel, { height }]} />
      {[1, 2].map((shelf) => (
        <View key={shelf} style={styles.shelf}>
          <View style={styles.title} />
          <View style={styles.row}>
            {covers.map((cover) => (
              <View key={cover} style={[styles.picture, defaultCoverSize]} />
            ))}
          </View>
        </View>
      ))}
      {!hasReducedMotion && (
        <Animated.View style={[StyleSheet.absoluteFill, shine]}>
          <LinearGradient
            colors={['transparent', 'rgba(255, 255, 255, 0.08)', 'transparent']}
            start={{ x: 0, y: 0 }}
            end={{ x: 1, y: 0 }}
            style={StyleSheet.absoluteFill}
          />
        </Animated.View>
      )}
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  cover: { position: 'absolute', inset: 0, overflow: 'hidden', backgroundColor: colors.dark.background },
  carousel: { marginBottom: 16, backgroundColor: grey },
  shelf: { marginBottom: 24, paddingLeft: SCREEN_PADDING },
  title: { width: 160, height: 24, borderRadius: 5, backgroundColor: grey },
  row: { flexDirection: 'row', gap: COVER_GAP, marginTop: 12 },
  picture: { borderRadius: 8, backgroundColor: grey },
})
