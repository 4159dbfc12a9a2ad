import { StyleSheet } from 'react-native'
import Animated, { FadeOut } from 'react-native-reanimated'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { Box } from '@/components/Box'
import { colors } from '@/components/colors'
import { ShimmerPlaceholder } from '@/components/ShimmerPlaceholder'
import { SCREEN_PADDING } from '@/state/appConstants'
import { getHeaderHeight } from '../header/headerHeight'
import { defaultCoverSize } from './coverSize'

/** Stands where carousel and shelves will be, and over them until their pictures are there. */
export function HomeSkeleton() {
  const { top: safeAreaTop } = useSafeAreaInsets()
  const height = getHeaderHeight({
    hasPromotedSeries: true,
    isSmallerPromoCovers: false,
    isUpdateFontsAndSpacingVariant: false,
    safeAreaTop,
  })
  const { width: coverWidth, height: coverHeight } = defaultCoverSize
  return (
    <Animated.View exiting={FadeOut.duration(200)} style={styles.cover}>
      <ShimmerPlaceholder width="100%" h={height} mt={0} duration={1200} style={{ borderRadius: 0 }} />
      {[1, 2].map((shelf) => (
        <Box key={shelf} marginTop={16} paddingLeft={SCREEN_PADDING}>
          <ShimmerPlaceholder width={160} h={24} mt={0} duration={1200} />
          <Box flexDirection="row" gap={10}>
            {[1, 2, 3, 4, 5, 6, 7, 8].map((cover) => (
              <ShimmerPlaceholder
                key={cover}
                width={coverWidth}
                h={coverHeight}
                mt={12}
                duration={1200}
                style={{ borderRadius: 8 }}
              />
            ))}
          </Box>
        </Box>
      ))}
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  cover: { position: 'absolute', inset: 0, overflow: 'hidden', backgroundColor: colors.dark.background },
})
