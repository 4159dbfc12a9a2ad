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
  /** Must contain at least one series. */
  promotedSeriesList: DiscoverySeries[]
  promotedSeriesListIntervalMS: number
  paddingHorizontal: number
  teasersList: Record<string, string>
  isSmallerPromoCovers: boolean
  isUpdateFontsAndSpacingVariant: boolean
}

/**
 * Doesn't pass on the variant of the cover test, because the viewer has seen the promotional image and not the cover.
 */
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
  // Render the first card, which is visible, before the others.
  const renderedCount = useDeferredValue(count, 1)
  const [settled, setSettled] = useState<readonly number[]>([])
  const settle = useCallback(
    ({ id }: DiscoverySeries) => setSettled((last) => (last.includes(id) ? last : [...last, id])),
    [],
  )
  const { width, progress, currentIndex, swipe, turnToIndex, setHasFocus } = useCarousel({
    count,
    isPictureSettled: (index) => {
      const { id, promotionalCoverUrl } = promotedSeriesList[index] ?? {}
      return index < renderedCount && (!promotionalCoverUrl || settled.some((one) => one === id))
    },
    intervalMs: promotedSeriesListIntervalMS,
  })

  return (
    <View style={StyleSheet.absoluteFill} onFocus={() => setHasFocus(true)} onBlur={() => setHasFocus(false)}>
      <GestureDetector gesture={swipe} touchAction="pan-y">
        <View style={StyleSheet.absoluteFill}>
          {promotedSeriesList.slice(0, renderedCount).map((series, index) => (
            <Card key={series.id} index={index} count={count} progress={progress} width={width}>
              {(offset) =>
                isNeighbour(index, currentIndex, count) && (
                  <CarouselItem
                    series={series}
                    paddingHorizontal={paddingHorizontal}
                    onPressPlay={openSeries}
                    onPictureSettled={settle}
                    variant={isSmallerPromoCovers ? 'small' : 'large'}
                    teaser={teasersList[series.id]}
                    isUpdateFontsAndSpacingVariant={isUpdateFontsAndSpacingVariant}
                    offset={offset}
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

/**
 * Whether a card is the current one or next to it. All other cards are rendered empty, so that their images aren't
 * loaded yet.
 */
function isNeighbour(index: number, currentIndex: number, count: number) {
  const distance = Math.abs(index - currentIndex)
  return Math.min(distance, count - distance) <= 1
}

interface CardProps {
  index: number
  count: number
  progress: SharedValue<number>
  width: number
  children: (offset: SharedValue<number>) => ReactNode
}

/**
 * Positions a card in the endless carousel. The card is placed left or right of the current one, wherever the distance
 * is shorter.
 */
function Card({ index, count, progress, width, children }: CardProps) {
  const offset = useDerivedValue(() => {
    const steps = index - progress.value
    return steps - Math.round(steps / count) * count
  })
  const style = useAnimatedStyle(() => ({ transform: [{ translateX: offset.value * width }] }))
  return <Animated.View style={[styles.card, style]}>{children(offset)}</Animated.View>
}

const styles = StyleSheet.create({
  // The card's background is visible until its image has loaded.
  card: {
    ...StyleSheet.absoluteFill,
    overflow: 'hidden',
    backgroundColor: colors.dark.background,
  },
})
