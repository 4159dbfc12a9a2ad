import type { ReactElement, Ref } from 'react'
import { FlatList, useWindowDimensions, View } from 'react-native'
import { isTablet } from '@/client/cachedDeviceInfo'
import type { SeriesDetails } from '@/contract/records/series'
import { SCREEN_PADDING } from '@/state/appConstants'
import { SeriesCover } from './SeriesCover'

/** A wide window shows more than three columns if each of them is at least this wide. */
const MIN_COLUMN_WIDTH = 200

interface CoverGridProps {
  ref?: Ref<FlatList<SeriesDetails>>
  series: SeriesDetails[]
  source: 'search' | 'shelves'
  /** Only used on phones: tablets have a fixed gap. */
  rowGap: number
  /** Padding below the last row. */
  endSpace: number
  header?: ReactElement
  /** Called before the series opens. */
  onClick?: () => unknown
}

/** Shows three covers per row, or more in a wide window. */
export function CoverGrid({ ref, series, source, rowGap, endSpace, header, onClick }: CoverGridProps) {
  const { width: windowWidth } = useWindowDimensions()
  const columns = isTablet ? 3 : Math.max(3, Math.floor(windowWidth / MIN_COLUMN_WIDTH))
  const gaps = isTablet ? 36 : 10 * (columns - 1)
  const width = (windowWidth - 2 * SCREEN_PADDING - gaps) / columns
  const height = isTablet ? 356 : width * 1.428

  const rowHeight = height + (isTablet ? 20 : rowGap)

  return (
    <FlatList
      ref={ref}
      data={series}
      key={columns}
      numColumns={columns}
      keyExtractor={({ id }) => String(id)}
      renderItem={({ item }) => (
        <SeriesCover {...item} coverSize={{ width, height }} source={source} onClick={onClick} />
      )}
      columnWrapperStyle={{ columnGap: isTablet ? 8 : 0 }}
      ItemSeparatorComponent={() => <View style={{ height: isTablet ? 20 : rowGap }} />}
      ListHeaderComponent={header}
      // Allows scrolling to rows that aren't rendered yet.
      getItemLayout={
        header ? undefined : (_, index) => ({ length: height, offset: rowHeight * index, index })
      }
      contentContainerStyle={{ paddingBottom: endSpace }}
      initialNumToRender={5}
      windowSize={5}
      showsVerticalScrollIndicator={false}
      // While the keyboard is open, a tap on a cover opens the series, and a tap elsewhere closes the keyboard.
      keyboardShouldPersistTaps="handled"
    />
  )
}
