import { StyleSheet } from 'react-native'
import Animated from 'react-native-reanimated'
import { Picture } from '@/components/Picture'

interface VideoPosterProps {
  posterUrl: string
  /** Lower than a clip, with its title at the bottom. */
  isCover: boolean
  isVisible: boolean
}

/** Covers the clip until it has a picture of its own, and gives way to it softly. */
export function VideoPoster({ posterUrl, isCover, isVisible }: VideoPosterProps) {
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
      <Picture
        source={posterUrl}
        recyclingKey={posterUrl}
        contentFit="contain"
        contentPosition={isCover ? 'top' : 'center'}
        style={isCover ? styles.cover : styles.image}
      />
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  poster: { position: 'absolute', inset: 0, backgroundColor: 'black' },
  image: { flex: 1 },
  // As wide as the clip, and clear of the words over its lower end.
  cover: { height: '100%', maxWidth: '100%', aspectRatio: 9 / 16, alignSelf: 'center' },
})
