import { memo, useDeferredValue, useMemo } from 'react'
import { StyleSheet, View } from 'react-native'
import Animated, { type CSSAnimationKeyframes, useReducedMotion } from 'react-native-reanimated'
import { Picture } from '@/components/Picture'
import type { LanguageCode } from '@/contract/languages'
import { useCurrentLanguage } from '@/flags/useCurrentLanguage'
import { getCover } from '../pictures'
import { ImageCategoriesPerLocale } from './covers'
import { COLUMN_COUNT, COVER_GAP, COVER_HEIGHT, COVER_WIDTH, WALL_HEIGHT, WALL_SPEED } from './layout'

type CoverProps = { language: LanguageCode; name: string }

const ImageItem = memo(function ImageItem({ language, name }: CoverProps) {
  return <Picture source={getCover(language, name)} contentFit="fill" style={styles.cover} />
})

type ColumnProps = { language: LanguageCode; names: readonly string[]; offset: number; count: number }

/** A column of covers. The covers are repeated, so that the wall's animation can restart without a visible jump. */
const ColumnItem = memo(function ColumnItem({ language, names, offset, count }: ColumnProps) {
  const shown = Array.from({ length: count }, (_, index) => names[index % names.length] ?? '')
  return (
    <View style={{ marginTop: offset }}>
      {shown.map((name, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a cover is repeated, and the order never changes
        <ImageItem key={index} language={language} name={name} />
      ))}
    </View>
  )
})

/**
 * Returns the columns that fit into the window. Phones omit the column that is only for tablets, and wide browser
 * windows repeat columns.
 */
function getColumns(language: LanguageCode) {
  const all = ImageCategoriesPerLocale[language]
  const fitting = all.filter(({ isTabletOnly }) => COLUMN_COUNT > 3 || !isTabletOnly)
  const repetitions = Math.ceil(COLUMN_COUNT / fitting.length)
  return Array.from({ length: repetitions }, () => fitting)
    .flat()
    .slice(0, COLUMN_COUNT)
}

/** A wall of covers in the viewer's language, which moves upwards in a loop. */
export const MarqueeContent = memo(function MarqueeContent() {
  const language = useCurrentLanguage()
  const isStill = useReducedMotion()
  const columns = useMemo(() => getColumns(language), [language])

  // All columns have the same number of covers, so they can restart together.
  const coversPerColumn = Math.max(...columns.map(({ images }) => images.length))
  const loopHeight = coversPerColumn * (COVER_HEIGHT + COVER_GAP)
  const lowestStart = Math.max(...columns.map(({ mt }) => -mt))
  const repetitions = 1 + Math.ceil((WALL_HEIGHT + lowestStart) / loopHeight)
  const visibleCount = Math.ceil((WALL_HEIGHT + lowestStart) / (COVER_HEIGHT + COVER_GAP))
  // Render the visible covers first, and the covers below the edge of the wall afterwards.
  const count = useDeferredValue(repetitions * coversPerColumn, visibleCount)
  const drift: CSSAnimationKeyframes = {
    from: { transform: [{ translateY: 0 }] },
    to: { transform: [{ translateY: -loopHeight }] },
  }

  return (
    <Animated.View
      aria-hidden
      style={[
        styles.row,
        !isStill && {
          animationName: drift,
          animationDuration: (loopHeight / WALL_SPEED) * 1000,
          animationIterationCount: 'infinite',
          animationTimingFunction: 'linear',
        },
      ]}
    >
      {columns.map(({ mt, images }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a column may be repeated, and the order never changes
        <ColumnItem key={index} language={language} names={images} offset={mt} count={count} />
      ))}
    </Animated.View>
  )
})

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'space-evenly', alignItems: 'flex-start' },
  cover: { width: COVER_WIDTH, height: COVER_HEIGHT, marginBottom: COVER_GAP, borderRadius: 8 },
})
