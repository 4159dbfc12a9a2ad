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

/** The same covers again and again, so that the wall can start anew unseen. */
const ColumnItem = memo(function ColumnItem({ language, names, offset, count }: ColumnProps) {
  const shown = Array.from({ length: count }, (_, place) => names[place % names.length] ?? '')
  return (
    <View style={{ marginTop: offset }}>
      {shown.map((name, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a cover shows in several places, which never change
        <ImageItem key={place} language={language} name={name} />
      ))}
    </View>
  )
})

/** Phones have no room for the tablets' column; a wide browser window shows all of them more than once. */
function getColumns(language: LanguageCode) {
  const all = ImageCategoriesPerLocale[language]
  const fitting = all.filter(({ isTabletOnly }) => COLUMN_COUNT > 3 || !isTabletOnly)
  const rounds = Math.ceil(COLUMN_COUNT / fitting.length)
  return Array.from({ length: rounds }, () => fitting)
    .flat()
    .slice(0, COLUMN_COUNT)
}

/** The covers in the viewer's language, drifting upwards without an end. */
export const MarqueeContent = memo(function MarqueeContent() {
  const language = useCurrentLanguage()
  const isStill = useReducedMotion()
  const columns = useMemo(() => getColumns(language), [language])

  const coversPerColumn = Math.max(...columns.map(({ images }) => images.length))
  const round = coversPerColumn * (COVER_HEIGHT + COVER_GAP)
  const lowestStart = Math.max(...columns.map(({ mt }) => -mt))
  const rounds = 1 + Math.ceil((WALL_HEIGHT + lowestStart) / round)
  const inView = Math.ceil((WALL_HEIGHT + lowestStart) / (COVER_HEIGHT + COVER_GAP))
  // The covers beneath the wall's edge follow once the others are drawn.
  const count = useDeferredValue(rounds * coversPerColumn, inView)
  const drift: CSSAnimationKeyframes = {
    from: { transform: [{ translateY: 0 }] },
    to: { transform: [{ translateY: -round }] },
  }

  return (
    <Animated.View
      aria-hidden
      style={[
        styles.row,
        !isStill && {
          animationName: drift,
          animationDuration: (round / WALL_SPEED) * 1000,
          animationIterationCount: 'infinite',
          animationTimingFunction: 'linear',
        },
      ]}
    >
      {columns.map(({ mt, images }, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a column may show twice and never moves
        <ColumnItem key={place} language={language} names={images} offset={mt} count={count} />
      ))}
    </Animated.View>
  )
})

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'space-evenly', alignItems: 'flex-start' },
  cover: { width: COVER_WIDTH, height: COVER_HEIGHT, marginBottom: COVER_GAP, borderRadius: 8 },
})
