import { router } from 'expo-router'
import { Pressable, StyleSheet } from 'react-native'
import { trackInfo } from '@/analytics/trackInfo'
import { askBeforeNextScreen } from '@/modules/notifications'
import { setGenreSelection } from '@/state/slices/onboardingSlice'
import { store } from '@/state/store'
import { finalizeOnboarding } from '../finalizeOnboarding'

async function skipOnboarding_devOnly() {
  trackInfo('onboarding_skip')
  store.dispatch(setGenreSelection('enemiesToLovers'))
  await askBeforeNextScreen('intro_skip-onboarding')
  void store.dispatch(finalizeOnboarding())
  router.replace('/(tabs)')
}

/** An invisible area in a corner of the screen. Testers skip onboarding with a long press on it. */
export const SkipArea = () => (
  <Pressable
    aria-hidden
    tabIndex={-1}
    hitSlop={12}
    onLongPress={skipOnboarding_devOnly}
    style={styles.corner}
  />
)

const styles = StyleSheet.create({
  corner: { position: 'absolute', top: 60, right: 20, width: 140, height: 140 },
})
