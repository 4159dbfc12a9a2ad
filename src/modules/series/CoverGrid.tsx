import type { ReactElement, Ref } from 'react'
import { FlatList, useWindowDimensions, View } from 'react-native'
import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import type { SeriesDetails } from '@/contract/records/series'
import { SCREEN_PADDING } from '@/state/appConstants'
import { SeriesCover } from './SeriesCover'

/** Of a window with room for more than three covers a row. */
const WIDE_COLUMN = 200

interface CoverGridProps {
  ref?: Ref<FlatList<SeriesDetails>>
  series: SeriesDetails[]
  source: 'search' | 'shelves'
  /** Between the rows of a phone. */
  rowGap: number
  /** Free room under the last row. */
  endSpace: number
  header?: ReactElement
  /** Comes before a series opens. */
  onClick?: () => unknown
}

/** Three covers a row, as wide as the window lets them be, or more where they would fill it. */
export function CoverGrid({ ref, series, source, rowGap, endSpace, header, onClick }: CoverGridProps) {
  const { width: windowWidth } = useWindowDimensions()
  const isTablet = cachedDeviceInfo.isTablet === 'true'
  const columns = isTablet ? 3 : Math.max(3, Math.floor(windowWidth / WIDE_COLUMN))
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
      // So that the list can be scrolled at once to rows that aren't drawn yet.
      getItemLayout={
        header ? undefined : (_, index) => ({ length: height, offset: rowHeight * index, index })
      }
      contentContainerStyle={{ paddingBottom: endSpace }}
      initialNumToRender={5}
      windowSize={5}
      showsVerticalScrollIndicator={false}
      // A tap on a cover counts while the keyboard is open; one beside it closes the keyboard.
      keyboardShouldPersistTaps="handled"
    />
  )
}
