import { useLocalSearchParams } from 'expo-router'
import { useState } from 'react'
import { StatusBar, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { closeScreen } from '@/components/closeScreen'
import { LoadingSpinnerFullScreen } from '@/components/LoadingSpinner'
import { RoundCloseIcon } from '@/components/RoundCloseIcon'
import { Late } from '@/modules/reel'
import { WebPage } from '@/platform/webPages/webPage'
import { SCREEN_PADDING } from '@/state/appConstants'
import { readerOrigin, toPageAddress } from './addresses'
import { useReader } from './useReader'

type ReaderParams = { seriesId?: string; episodeNumber?: string; maxAllowedEpisodesString?: string }

/** Shows the first episodes of a written story from Morvela, our reading app. */
export function Reader() {
  const {
    seriesId,
    episodeNumber = '0',
    maxAllowedEpisodesString = '2',
  } = useLocalSearchParams<ReaderParams>()
  // An id such as ".." would change the path of the page's URL, and open another page.
  if (!seriesId || /^\.+$/.test(seriesId)) throw new Error('seriesId is required')

  return (
    <Story
      key={seriesId}
      seriesId={seriesId}
      firstEpisode={Number.parseInt(episodeNumber, 10)}
      maxAllowedEpisodes={Number.parseInt(maxAllowedEpisodesString, 10)}
    />
  )
}

function Story(story: Parameters<typeof useReader>[0]) {
  const { seriesId, maxAllowedEpisodes } = story
  const { top } = useSafeAreaInsets()
  const { episode, isLastEpisode, handleMessage } = useReader(story)
  const url = toPageAddress({ seriesId, episode }, top, isLastEpisode)
  const [loadedUrl, setLoadedUrl] = useState<string>()
  const [failedUrl, setFailedUrl] = useState<string>()
  const isLoading = loadedUrl !== url

  return (
    <View style={styles.screen}>
      <StatusBar hidden />
      <WebPage
        url={url}
        title="Morvela Reader"
        onLoad={() => setLoadedUrl(url)}
        onFailure={() => setFailedUrl(url)}
        onMessage={(text, origin) => {
          if (origin === readerOrigin) handleMessage(text)
        }}
        onErrorStatus={(status) => {
          setFailedUrl(url)
          sendErrorToSentry({
            name: 'MorvelaReaderWebView',
            error: `The page failed with status ${status}`,
            context: { extra: { uri: url, seriesId, currentEpisode: episode, maxAllowedEpisodes } },
          })
        }}
      />
      {isLoading && (
        <View style={[StyleSheet.absoluteFill, styles.screen]}>
          <LoadingSpinnerFullScreen />
        </View>
      )}
      {/* Needed while the page loads or if it fails. Otherwise the page shows its own close button. */}
      {(isLoading || failedUrl === url) && (
        <Late style={StyleSheet.absoluteFill}>
          <RoundCloseIcon top={top + 6} right={SCREEN_PADDING} onPress={closeScreen} />
        </Late>
      )}
    </View>
  )
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: 'white' } })
