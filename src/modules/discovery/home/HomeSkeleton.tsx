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
/** Between covers. */
const GAP = 10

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
 * Stands where carousel and shelves will be, and over them until their pictures are there. One shine passes over
 * all of it: each start draws it, and a bar that shimmers by itself costs as much as a cover.
 */
export function HomeSkeleton({ isOver }: { isOver: boolean }) {
  const [isGone, setIsGone] = useState(isOver)
  useEffect(() => {
    const timer = setTimeout(() => setIsGone(isOver), isOver ? FADE_MS : 0)
    return () => clearTimeout(timer)
  }, [isOver])

  const { top: safeAreaTop } = useSafeAreaInsets()
  const isStill = useReducedMotion()
  const covers = [...Array(Math.ceil(useWindowDimensions().width / (defaultCoverSize.width + GAP))).keys()]
  const height = getHeaderHeight({
    hasPromotedSeries: true,
    isSmallerPromoCovers: false,
    isUpdateFontsAndSpacingVariant: false,
    safeAreaTop,
  })
  if (isOver && isGone) return null
  return (
    <Animated.View
      aria-hidden
      style={[
        styles.cover,
        {
          opacity: isOver ? 0 : 1,
          pointerEvents: isOver ? 'none' : 'auto',
          // An exiting animation would measure all of it and move it to a copy, in the middle of the start.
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
      {!isStill && (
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
  row: { flexDirection: 'row', gap: GAP, marginTop: 12 },
  picture: { borderRadius: 8, backgroundColor: grey },
})
