import { FlatList, useWindowDimensions } from 'react-native'
import type { DiscoverySeries } from '@/contract/records/series'
import { SeriesCover, useCoverGap } from '@/modules/series'
import { SCREEN_PADDING } from '@/state/appConstants'
import type { CoverSize } from './coverSize'
import { useDragToScroll } from './useDragToScroll'

const keyOf = (series: DiscoverySeries) => String(series.id)

export function CoverRow({ series, coverSize }: { series: DiscoverySeries[]; coverSize: CoverSize }) {
  const { width } = useWindowDimensions()
  const step = coverSize.width + useCoverGap()
  return (
    <FlatList
      ref={useDragToScroll()}
      horizontal
      data={series}
      keyExtractor={keyOf}
      renderItem={({ item, index }) => (
        <SeriesCover
          {...item}
          coverSize={coverSize}
          source="home"
          // A newly opened series becomes the first one in "Continue watching". Load its cover while the player still
          // hides this screen, so that the cover is visible as soon as the viewer returns.
          loading={index === 0 ? 'eager' : undefined}
        />
      )}
      getItemLayout={(_, index) => ({ length: step, offset: SCREEN_PADDING + step * index, index })}
      initialNumToRender={Math.ceil(width / step) + 1}
      windowSize={5}
      showsHorizontalScrollIndicator={false}
      style={{ height: coverSize.height }}
      contentContainerStyle={{ paddingLeft: SCREEN_PADDING }}
    />
  )
}
