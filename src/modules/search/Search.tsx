import { useFocusEffect } from 'expo-router'
import { useCallback, useEffect, useRef, useState } from 'react'
import { type FlatList, Keyboard, View } from 'react-native'
import { trackInfo } from '@/analytics/trackInfo'
import { isTablet } from '@/client/cachedDeviceInfo'
import { ErrorState } from '@/components/ErrorState'
import { LoadingSpinnerFullScreen } from '@/components/LoadingSpinner'
import { Text } from '@/components/Text'
import { useKeyboardHeight } from '@/components/window'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { CoverGrid } from '@/modules/series'
import { wait } from '@/platform/network/wait'
import { SCREEN_PADDING } from '@/state/appConstants'
import { useTranslation } from '@/texts/useTranslation'
import { SearchBox } from './SearchBox'
import { readScrollPosition, storeScrollPosition } from './searchStorage'
import { useSearch } from './useSearch'

export function Search() {
  const { t } = useTranslation()
  const { isVariant } = useSafeABTest('testUpdateFontsAndSpacing')
  const { text, setText, clear, matches, catalogue, request } = useSearch()
  const list = useRef<FlatList>(null)
  const keyboardHeight = useKeyboardHeight()

  useEffect(() => trackInfo('search-page-loaded'), [])

  // Scroll position to set when the list changes: the stored one after a reload of the page, and 0 for new results.
  const [storedOffset] = useState(readScrollPosition)
  const nextOffset = useRef(storedOffset)
  // Clear the stored position when this screen is shown, because it is outdated as soon as the viewer scrolls.
  useFocusEffect(useCallback(() => storeScrollPosition(null), []))
  // biome-ignore lint/correctness/useExhaustiveDependencies: only when another list is shown
  useEffect(() => {
    list.current?.scrollToOffset({ offset: nextOffset.current, animated: false })
    // If the search text was restored, keep the offset until its results arrive.
    if (list.current && (matches || !text)) nextOffset.current = 0
  }, [matches, request.isPending])

  async function prepareToLeave() {
    storeScrollPosition(list.current)
    Keyboard.dismiss()
    await wait(10)
  }

  const hasFound = (matches ?? catalogue).length > 0
  return (
    <View style={{ flex: 1 }}>
      <Text
        role="heading"
        size={isVariant ? 'h1' : 'xl'}
        weight={isVariant ? 'semibold' : 'bold'}
        paddingHorizontal={SCREEN_PADDING}
        paddingBottom={20}
      >
        {t('search:search')}
      </Text>
      <SearchBox text={text} onChangeText={setText} onClear={clear} />
      <View
        style={{
          flex: 1,
          marginTop: isTablet ? 18 : 12,
          marginLeft: SCREEN_PADDING,
          // The covers have their own right margin. The loading and error states have none, and would be off-centre
          // without this one.
          marginRight: request.isPending || request.hasFailed ? SCREEN_PADDING : 0,
        }}
      >
        {request.isPending ? (
          <LoadingSpinnerFullScreen />
        ) : request.hasFailed ? (
          <ErrorState isRetrying={request.isFetching} onRetry={() => void request.refetch()} />
        ) : (
          <CoverGrid
            ref={list}
            series={matches && hasFound ? matches : catalogue}
            source="search"
            rowGap={8}
            endSpace={100 + keyboardHeight}
            header={
              hasFound ? undefined : (
                <Text
                  textAlign="center"
                  marginLeft={SCREEN_PADDING}
                  marginRight={2 * SCREEN_PADDING}
                  marginBottom={16}
                  aria-live="polite"
                >
                  {t('search:no_shows_found')}
                </Text>
              )
            }
            onClick={prepareToLeave}
          />
        )}
      </View>
    </View>
  )
}
