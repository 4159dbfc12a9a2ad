import { memo, type ReactNode, useCallback, useDeferredValue, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { GestureDetector } from 'react-native-gesture-handler'
import Animated, { type SharedValue, useAnimatedStyle, useDerivedValue } from 'react-native-reanimated'
import { colors } from '@/components/colors'
import type { DiscoverySeries } from '@/contract/records/series'
import { openPlayer } from '@/modules/series'
import { CarouselItem } from './CarouselItem'
import { CarouselPills } from './CarouselPills'
import { useCarousel } from './useCarousel'

interface PromotedSeriesProps {
  /** At least one. */
  promotedSeriesList: DiscoverySeries[]
  promotedSeriesListIntervalMS: number
  paddingHorizontal: number
  teasersList: Record<string, string>
  isSmallerPromoCovers: boolean
  isUpdateFontsAndSpacingVariant: boolean
}

/** Whoever comes from here saw the promotion's picture, which takes no part in tests of covers. */
const openSeries = ({ id, slug, title, coverUrl }: DiscoverySeries) =>
  openPlayer({ id, slug, title, coverUrl }, 'discovery_promoted_series')

export const PromotedSeries = memo(function PromotedSeries({
  promotedSeriesList,
  promotedSeriesListIntervalMS,
  paddingHorizontal,
  teasersList,
  isSmallerPromoCovers,
  isUpdateFontsAndSpacingVariant,
}: PromotedSeriesProps) {
  const count = promotedSeriesList.length
  // Only the first card is in view: the others follow once it is drawn.
  const drawnCount = useDeferredValue(count, 1)
  const [settled, setSettled] = useState<readonly number[]>([])
  const settle = useCallback(
    ({ id }: DiscoverySeries) => setSettled((last) => (last.includes(id) ? last : [...last, id])),
    [],
  )
  const { width, progress, currentIndex, swipe, turnToIndex, setHasFocus } = useCarousel({
    count,
    hasPicture: (index) => {
      const { id, promotionalCoverUrl } = promotedSeriesList[index] ?? {}
      return index < drawnCount && (!promotionalCoverUrl || settled.some((one) => one === id))
    },
    interval: promotedSeriesListIntervalMS,
  })

  return (
    <View style={StyleSheet.absoluteFill} onFocus={() => setHasFocus(true)} onBlur={() => setHasFocus(false)}>
      <GestureDetector gesture={swipe} touchAction="pan-y">
        <View style={StyleSheet.absoluteFill}>
          {promotedSeriesList.slice(0, drawnCount).map((series, index) => (
            <Card key={series.id} index={index} count={count} progress={progress} width={width}>
              {(place) =>
                isNeighbour(index, currentIndex, count) && (
                  <CarouselItem
                    series={series}
                    paddingHorizontal={paddingHorizontal}
                    onPressPlay={openSeries}
                    onPictureSettled={settle}
                    variant={isSmallerPromoCovers ? 'small' : 'large'}
                    teaser={teasersList[series.id]}
                    isUpdateFontsAndSpacingVariant={isUpdateFontsAndSpacingVariant}
                    place={place}
                    width={width}
                  />
                )
              }
            </Card>
          ))}
        </View>
      </GestureDetector>
      {count > 1 && (
        <CarouselPills pills={promotedSeriesList} currentIndex={currentIndex} onPillClicked={turnToIndex} />
      )}
    </View>
  )
})

/** The pictures of the others load when their turn comes near. */
function isNeighbour(index: number, currentIndex: number, count: number) {
  const distance = Math.abs(index - currentIndex)
  return Math.min(distance, count - distance) <= 1
}

interface CardProps {
  index: number
  count: number
  progress: SharedValue<number>
  width: number
  children: (place: SharedValue<number>) => ReactNode
}

/** The frame of one card, on the shorter way round from the middle. */
function Card({ index, count, progress, width, children }: CardProps) {
  const place = useDerivedValue(() => {
    const steps = index - progress.value
    return steps - Math.round(steps / count) * count
  })
  const style = useAnimatedStyle(() => ({ transform: [{ translateX: place.value * width }] }))
  return <Animated.View style={[styles.card, style]}>{children(place)}</Animated.View>
}

const styles = StyleSheet.create({
  // The colour shows until the picture has loaded.
  card: {
    ...StyleSheet.absoluteFill,
    overflow: 'hidden',
    backgroundColor: colors.dark.background,
  },
})
