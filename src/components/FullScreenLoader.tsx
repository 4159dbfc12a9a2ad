import { StyleSheet, View } from 'react-native'
import { colors } from './colors'
import { LoadingSpinnerFullScreen } from './LoadingSpinner'

/** Dims its parent and blocks presses on it. */
export const FullScreenLoader = () => (
  <View style={styles.cover}>
    <LoadingSpinnerFullScreen />
  </View>
)

const styles = StyleSheet.create({
  cover: { position: 'absolute', inset: 0, zIndex: 10, backgroundColor: `${colors.dark.background}99` },
})
