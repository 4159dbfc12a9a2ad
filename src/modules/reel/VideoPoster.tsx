import { StyleSheet } from 'react-native'
import Animated from 'react-native-reanimated'
import { Picture } from '@/components/Picture'

/** Covers the clip until it has a picture of its own, and gives way to it softly. */
export function VideoPoster({ posterUrl, isVisible }: { posterUrl: string; isVisible: boolean }) {
  return (
    <Animated.View
      pointerEvents="none"
      testID="video-poster"
      style={[
        styles.poster,
        {
          opacity: isVisible ? 1 : 0,
          transitionProperty: 'opacity',
          transitionDuration: isVisible ? 0 : 120,
        },
      ]}
    >
      {/* Until its own picture has come it shows none: the page had another clip before. */}
      <Picture source={posterUrl} recyclingKey={posterUrl} contentFit="contain" style={styles.image} />
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  poster: { position: 'absolute', inset: 0, backgroundColor: 'black' },
  image: { flex: 1 },
})
