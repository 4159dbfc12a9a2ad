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

/** Fades the image into the glow beside it. Only browsers can mask a view. */
const fadedSides = {
  maskImage: 'linear-gradient(to right, transparent, black 25%, black 75%, transparent)',
} as ViewStyle

interface CarouselItemProps {
  series: DiscoverySeries
  paddingHorizontal: number
  onPressPlay: (series: DiscoverySeries) => void
  /** Called when the image has loaded or failed. */
  onPictureSettled: (series: DiscoverySeries) => void
  variant?: 'large' | 'small'
  teaser?: string
  isUpdateFontsAndSpacingVariant?: boolean
  /** Distance of the card from the centre, in cards. Negative on the left. */
  offset: SharedValue<number>
  width: number
}

/** A large card opens its series with a button, a small one when it is pressed anywhere. */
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
    // Hidden outside the view, so that its button can't get the keyboard focus.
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
          // Loaded before the card becomes visible.
          loading="eager"
          contentFit="cover"
          // Shows the upper part, where the faces are. Text covers the lower one.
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
  // In a wide window the image would be cropped to a strip, so show all of it in front of a blurred copy.
  right: { position: 'absolute', top: 0, right: '12%', height: '100%', aspectRatio: 13 / 14 },
  glow: { opacity: 0.6 },
  // Darkens the image behind the logo.
  top: { position: 'absolute', top: 0, left: 0, right: 0, height: '25%' },
  whole: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
})
