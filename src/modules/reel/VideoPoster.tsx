import { StyleSheet } from 'react-native'
import Animated from 'react-native-reanimated'
import { Picture } from '@/components/Picture'

interface VideoPosterProps {
  posterUrl: string
  /** The poster is a series cover. Covers are shorter than clips, and show the title of the series at the bottom. */
  isCover: boolean
  isVisible: boolean
}

/** Covers the clip until its first frame is visible, and then fades out. */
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
      {/* `recyclingKey` removes the poster of the page's previous clip while the new one loads. */}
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
  // The same width as a clip. `contentPosition` puts covers at the top, where the page's text doesn't hide their title.
  cover: { height: '100%', maxWidth: '100%', aspectRatio: 9 / 16, alignSelf: 'center' },
})
