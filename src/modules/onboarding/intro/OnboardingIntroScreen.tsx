import { LinearGradient } from 'expo-linear-gradient'
import { useEffect } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { performanceLogging } from '@/analytics/performanceLogging'
import { trackInfo } from '@/analytics/trackInfo'
import { colors } from '@/components/colors'
import { LoadingSpinnerFullScreen } from '@/components/LoadingSpinner'
import { BottomContent } from './BottomContent'
import { MarqueeContent } from './CoverWall'
import { FADE_DURATION_MS, GRADIENT_HEIGHT, SPACE_BELOW_WALL } from './layout'
import { SkipArea } from './SkipArea'
import { useOnboardingNavigation } from './useOnboardingNavigation'

const { background, white } = colors.dark
/** A dark gradient behind the texts, because long titles overlap the covers on small screens. */
const shade = [`${background}00`, `${background}B3`, background] as const

function useOnboardingTracking() {
  useEffect(() => {
    trackInfo('intro_screen-loaded')
    performanceLogging.logAppStartupTime({ landingScreen: 'onboarding-intro' })
  }, [])
}

/** Fades in the covers and the texts. */
function useAnimationOpacity() {
  const progress = useSharedValue(0)
  useEffect(() => {
    progress.value = withTiming(1, { duration: FADE_DURATION_MS })
  }, [progress])
  return {
    veil: useAnimatedStyle(() => ({ opacity: 1 - progress.value })),
    texts: useAnimatedStyle(() => ({ opacity: progress.value })),
  }
}

export function OnboardingIntroScreen() {
  useOnboardingTracking()
  const opacity = useAnimationOpacity()
  const { handleContinue, isLoading } = useOnboardingNavigation()
  const { bottom } = useSafeAreaInsets()

  return (
    <View style={styles.screen}>
      <View style={styles.wall}>
        <MarqueeContent />
        <Animated.View style={[styles.veil, opacity.veil]} />
        <LinearGradient colors={[`${background}00`, background]} style={styles.gradient} />
      </View>
      <Animated.View style={[styles.texts, opacity.texts]}>
        <ScrollView
          contentContainerStyle={styles.scrolled}
          bounces={false}
          showsVerticalScrollIndicator={false}
        >
          <View style={{ paddingBottom: bottom + 10 }}>
            <LinearGradient colors={shade} locations={[0, 0.15, 0.45]} style={styles.shade} />
            <BottomContent onContinue={handleContinue} />
          </View>
        </ScrollView>
      </Animated.View>
      {isLoading && (
        <View style={styles.loading}>
          <LoadingSpinnerFullScreen color={white} />
        </View>
      )}
      <SkipArea />
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: background },
  wall: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    bottom: SPACE_BELOW_WALL,
    overflow: 'hidden',
    pointerEvents: 'none',
  },
  veil: { ...StyleSheet.absoluteFill, backgroundColor: background },
  gradient: { position: 'absolute', left: 0, right: 0, bottom: 0, height: GRADIENT_HEIGHT },
  texts: { flex: 1 },
  // The texts can be scrolled, because they don't fit on the screen with a large font scale.
  scrolled: { flexGrow: 1, justifyContent: 'flex-end' },
  shade: { position: 'absolute', top: -64, right: 0, bottom: 0, left: 0 },
  loading: { ...StyleSheet.absoluteFill, backgroundColor: 'rgba(0, 0, 0, 0.5)' },
})
