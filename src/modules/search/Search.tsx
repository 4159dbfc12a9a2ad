import { useFocusEffect } from 'expo-router'
import { useCallback, useEffect, useRef, useState } from 'react'
import { type FlatList, Keyboard, View } from 'react-native'
import { trackInfo } from '@/analytics/trackInfo'
import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { ErrorState } from '@/components/ErrorState'
import { LoadingSpinnerFullScreen } from '@/components/LoadingSpinner'
import { Text } from '@/components/Text'
import { useKeyboardHeight } from '@/components/window'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { CoverGrid } from '@/modules/series'
import { wait } from '@/platform/network/wait'
import { SCREEN_PADDING } from '@/state/appConstants'
import { useTranslation } from '@/texts/useTranslation'
import { keepPlace, readKeptPlace } from './keptSearch'
import { SearchBox } from './SearchBox'
import { useSearch } from './useSearch'

export function Search() {
  const { t } = useTranslation()
  const { isVariant } = useSafeABTest('testUpdateFontsAndSpacing')
  const { text, setText, clear, matches, catalogue, request } = useSearch()
  const list = useRef<FlatList>(null)
  const keyboardHeight = useKeyboardHeight()

  useEffect(() => trackInfo('search-page-loaded'), [])

  // What is found starts at its first row, however far the list before was scrolled; after a reload where it was.
  const [place] = useState(readKeptPlace)
  const firstPlace = useRef(place)
  // Whoever is back may scroll elsewhere.
  useFocusEffect(useCallback(() => keepPlace(null), []))
  // biome-ignore lint/correctness/useExhaustiveDependencies: for each other list
  useEffect(() => {
    list.current?.scrollToOffset({ offset: firstPlace.current, animated: false })
    // A kept text brings its matches a little later.
    if (list.current && (matches || !text)) firstPlace.current = 0
  }, [matches, request.isPending])

  async function leave() {
    keepPlace(list.current)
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
          marginTop: cachedDeviceInfo.isTablet === 'true' ? 18 : 12,
          marginLeft: SCREEN_PADDING,
          // The covers bring their own; what stands there without them is centred.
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
            onClick={leave}
          />
        )}
      </View>
    </View>
  )
}
