import { useMemo } from 'react'
import Animated, { useAnimatedScrollHandler } from 'react-native-reanimated'
import { EmptyState } from '@/components/EmptyState'
import type { DiscoveryShelf, DiscoveryShelvesResponse } from '@/contract/records/series'
import { SCREEN_PADDING } from '@/state/appConstants'
import { useTranslation } from '@/texts/useTranslation'
import { DiscoveryListHeader } from '../header/DiscoveryListHeader'
import { getShelfKey } from '../mergeShelves'
import { defaultCoverSize } from './coverSize'
import { PullArea } from './PullArea'
import { usePull } from './pull'
import { ShelfSection } from './ShelfSection'
import { useStableScrollPosition } from './useStableScrollPosition'

interface HomeListProps {
  response: DiscoveryShelvesResponse
  sections: DiscoveryShelf[]
  isRefetching: boolean
  refetch: () => Promise<unknown>
  isUpdateFontsAndSpacingVariant: boolean
}

/**
 * Adds a React key to each shelf that stays the same if the shelf moves. Further shelves with the same title get a
 * number.
 */
function withKeys(sections: DiscoveryShelf[]) {
  const counts = new Map<string, number>()
  return sections.map((shelf) => {
    const key = getShelfKey(shelf)
    const count = counts.get(key) ?? 0
    counts.set(key, count + 1)
    return { shelf, key: count === 0 ? key : `${key}::${count}` }
  })
}

export function HomeList({
  response,
  sections,
  isRefetching,
  refetch,
  isUpdateFontsAndSpacingVariant,
}: HomeListProps) {
  const { t } = useTranslation()
  const { pull, threshold } = usePull(refetch)
  const items = useMemo(() => withKeys(sections), [sections])

  const width = response.coverSize?.width || defaultCoverSize.width
  const height = response.coverSize?.height || defaultCoverSize.height
  const coverSize = useMemo(() => ({ width, height }), [width, height])

  const overriding = response.overridedPromotedSeriesList ?? []
  const isOverridden = overriding.length > 0

  const onScroll = useAnimatedScrollHandler((event) => {
    pull.scrollY.value = event.contentOffset.y
  })

  return (
    <PullArea pull={pull}>
      <Animated.FlatList
        {...useStableScrollPosition()}
        data={items}
        keyExtractor={({ key }) => key}
        renderItem={({ item }) => (
          <ShelfSection
            shelf={item.shelf}
            coverSize={coverSize}
            isUpdateFontsAndSpacingVariant={isUpdateFontsAndSpacingVariant}
          />
        )}
        ListHeaderComponent={
          <DiscoveryListHeader
            {...pull}
            threshold={threshold}
            promotedSeriesList={isOverridden ? overriding : response.promotedSeriesList}
            promotedSeriesListIntervalMS={response.promotedListInterval}
            isRefetching={isRefetching}
            paddingHorizontal={SCREEN_PADDING}
            teasersList={response.seriesTeasersList}
            isSmallerPromoCovers={isOverridden}
            isUpdateFontsAndSpacingVariant={isUpdateFontsAndSpacingVariant}
          />
        }
        ListEmptyComponent={<EmptyState message={t('discovery:no_shelves_yet')} />}
        onScroll={onScroll}
        scrollEventThrottle={16}
        initialNumToRender={2}
        windowSize={5}
        bounces={false}
        showsVerticalScrollIndicator={false}
      />
    </PullArea>
  )
}
