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
          // Load the first cover even while the player hides this screen. The cover changes when the viewer opens a new
          // series, and browsers would otherwise only load it when the viewer returns.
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
