import { StyleSheet } from 'react-native'
import Animated from 'react-native-reanimated'
import { Picture } from '@/components/Picture'

interface VideoPosterProps {
  posterUrl: string
  /** Series covers are less high than clips, and have the title at their lower end. */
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
  // As wide as the clip. The text at the lower end of the page doesn't cover the title.
  cover: { height: '100%', maxWidth: '100%', aspectRatio: 9 / 16, alignSelf: 'center' },
})
