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

/** The picture passes into its glow. Phones can't mask a view. */
const softSides = {
  maskImage: 'linear-gradient(to right, transparent, black 25%, black 75%, transparent)',
} as ViewStyle

interface CarouselItemProps {
  series: DiscoverySeries
  paddingHorizontal: number
  onPressPlay: (series: DiscoverySeries) => void
  /** The picture is there, or has failed to come. */
  onPictureSettled: (series: DiscoverySeries) => void
  variant?: 'large' | 'small'
  teaser?: string
  isUpdateFontsAndSpacingVariant?: boolean
  /** How far the card stands from the middle, in cards; negative to the left. */
  place: SharedValue<number>
  width: number
}

/** A large card opens through its button, a small one anywhere. */
export const CarouselItem = memo(function CarouselItem({
  series,
  paddingHorizontal,
  onPressPlay,
  onPictureSettled,
  variant = 'large',
  teaser,
  isUpdateFontsAndSpacingVariant = false,
  place,
  width,
}: CarouselItemProps) {
  const isSmall = variant === 'small'
  const isWide = width > useWindowDimensions().height
  // The picture lags behind its frame and the words run ahead, which gives the card depth.
  const pictureStyle = useAnimatedStyle(() => ({ transform: [{ translateX: place.value * width * -0.4 }] }))
  const wordsStyle = useAnimatedStyle(() => ({
    // Out of view, a button must not take the keyboard's focus.
    display: Math.abs(place.value) < 1 ? 'flex' : 'none',
    opacity: 1 - Math.min(Math.abs(place.value) * 1.6, 1),
    transform: [{ translateX: place.value * width * 0.2 }],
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
        style={[isWide ? styles.right : StyleSheet.absoluteFill, isWide && isWeb && softSides, pictureStyle]}
      >
        <Picture
          source={series.promotionalCoverUrl || undefined}
          // There before its turn.
          loading="eager"
          contentFit="cover"
          // Faces stand in the upper part, and words cover the lower one.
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
      <Animated.View style={[StyleSheet.absoluteFill, wordsStyle]}>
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
  // In a wide window the whole picture, of which a strip would fill the card, before its own glow.
  right: { position: 'absolute', top: 0, right: '12%', height: '100%', aspectRatio: 13 / 14 },
  glow: { opacity: 0.6 },
  // Behind the logo.
  top: { position: 'absolute', top: 0, left: 0, right: 0, height: '25%' },
  whole: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
})
