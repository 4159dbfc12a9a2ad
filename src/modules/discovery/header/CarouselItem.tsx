import { LinearGradient } from 'expo-linear-gradient'
import { memo } from 'react'
import { Pressable, StyleSheet, useWindowDimensions, type ViewStyle } from 'react-native'
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated'
import { Box } from '@/components/Box'
import { colors } from '@/components/colors'
import { Picture } from '@/components/Picture'
import { Text } from '@/components/Text'
import type { DiscoverySeries } from '@/contract/records/series'
import { PlayButton } from '@/modules/series'
import { isWeb } from '@/state/platformFacts'
import { EpisodesText } from './EpisodesText'
import { PlayIcon } from './PlayIcon'

const { background } = colors.dark

/** Fades out the left and right edge of the image. Only browsers support masks. */
const fadedSides = {
  maskImage: 'linear-gradient(to right, transparent, black 25%, black 75%, transparent)',
} as ViewStyle

interface CarouselItemProps {
  series: DiscoverySeries
  paddingHorizontal: number
  onPressPlay: (series: DiscoverySeries) => void
  /** Called when the promotional image has loaded or failed to load. */
  onPictureSettled: (series: DiscoverySeries) => void
  variant?: 'large' | 'small'
  teaser?: string
  isUpdateFontsAndSpacingVariant?: boolean
  /** Distance of the card from the centre, as a number of cards. Negative on the left. */
  offset: SharedValue<number>
  width: number
}

/**
 * A promoted series in the carousel. The viewer opens it with the button on a large card, or by pressing anywhere on a
 * small one.
 */
export const CarouselItem = memo(function CarouselItem({
  series,
  paddingHorizontal,
  onPressPlay,
  onPictureSettled,
  variant = 'large',
  teaser,
  isUpdateFontsAndSpacingVariant = false,
  offset,
  width,
}: CarouselItemProps) {
  const isSmall = variant === 'small'
  const isWide = width > useWindowDimensions().height
  // Parallax: the image moves slower than the card, and the text faster.
  const pictureStyle = useAnimatedStyle(() => ({ transform: [{ translateX: offset.value * width * -0.4 }] }))
  const textStyle = useAnimatedStyle(() => ({
    // Hide the text of a card that is out of view, so that its button can't get the keyboard focus.
    display: Math.abs(offset.value) < 1 ? 'flex' : 'none',
    opacity: 1 - Math.min(Math.abs(offset.value) * 1.6, 1),
    transform: [{ translateX: offset.value * width * 0.2 }],
  }))

  const open = () => onPressPlay(series)
  return (
    <>
      {isWide && (
        <Picture
          source={series.promotionalCoverUrl || undefined}
          loading="eager"
          contentFit="cover"
          contentPosition={{ top: '30%', left: '50%' }}
          blurRadius={24}
          style={[StyleSheet.absoluteFill, styles.glow]}
        />
      )}
      <Animated.View
        style={[isWide ? styles.right : StyleSheet.absoluteFill, isWide && isWeb && fadedSides, pictureStyle]}
      >
        <Picture
          source={series.promotionalCoverUrl || undefined}
          // Load the image before the card becomes visible.
          loading="eager"
          contentFit="cover"
          // Show the upper part of the image, because faces are usually there and text covers the lower part.
          contentPosition={{ top: '30%', left: '50%' }}
          transition={200}
          onLoadEnd={() => onPictureSettled(series)}
          draggable={false}
          style={StyleSheet.absoluteFill}
        />
      </Animated.View>
      <LinearGradient
        colors={[`${background}00`, background]}
        locations={[0.55, 1]}
        pointerEvents="none"
        style={StyleSheet.absoluteFill}
      />
      <LinearGradient
        colors={[`${background}99`, `${background}00`]}
        pointerEvents="none"
        style={styles.top}
      />
      <Animated.View style={[StyleSheet.absoluteFill, textStyle]}>
        {isSmall && (
          <Pressable role="button" aria-label={series.title} onPress={open} style={styles.whole}>
            <PlayIcon />
          </Pressable>
        )}
        <Box
          position="absolute"
          left={paddingHorizontal}
          right={paddingHorizontal}
          bottom={32}
          pointerEvents={isSmall ? 'none' : 'box-none'}
        >
          <Text
            role="heading"
            numberOfLines={2}
            textShadowColor={background}
            textShadowRadius={12}
            {...(isUpdateFontsAndSpacingVariant
              ? ({ size: 'h1', weight: 'semibold' } as const)
              : ({ size: 'xl', weight: 'bold' } as const))}
          >
            {series.title}
          </Text>
          {isSmall && teaser ? (
            <Text size="sm">{teaser}</Text>
          ) : (
            <EpisodesText count={series.episodesCount} />
          )}
          {!isSmall && (
            <Box marginTop={12} alignItems="flex-start">
              <PlayButton onPress={open} minWidth={160} />
            </Box>
          )}
        </Box>
      </Animated.View>
    </>
  )
})

const styles = StyleSheet.create({
  // If the image filled a wide window, most of it would be cropped. So the whole image is shown on the right, in front
  // of a blurred copy.
  right: { position: 'absolute', top: 0, right: '12%', height: '100%', aspectRatio: 13 / 14 },
  glow: { opacity: 0.6 },
  // Darkens the top of the image, so that the logo on it stays readable.
  top: { position: 'absolute', top: 0, left: 0, right: 0, height: '25%' },
  whole: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
})
