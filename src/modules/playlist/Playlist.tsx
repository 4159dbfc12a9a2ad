import { useCallback, useState } from 'react'
import { Platform, View } from 'react-native'
import { CoverableContent } from '@/components/CoverableContent'
import { useValueAsRef } from '@/components/useValueAsRef'
import type { EpisodeMetadata, PlayerSeries, PlaylistEpisode } from '@/contract/records/playlist'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { EpisodeGate } from '@/modules/coins'
import { ReelPager, type ReelSlot, usePageHeight } from '@/modules/reel'
import { EpisodesList } from '@/modules/series'
import { ONBOARDING_SERIES_SOURCE } from '@/state/appConstants'
import { useBackFromMovie } from './movie/useBackFromMovie'
import { useMovie } from './movie/useMovie'
import { useMovieMode } from './movie/useMovieMode'
import { OrientationChangingOverlay } from './OrientationChangingOverlay'
import { EpisodePage } from './player/EpisodePage'
import { ScreencastInstructions } from './ScreencastInstructions'
import type { InitialProgress } from './startingPoint'
import { useEpisodeInView } from './useEpisodeInView'
import { useEpisodeReel } from './useEpisodeReel'
import { useListNavigation } from './useListNavigation'

export interface PlaylistProps {
  series: PlayerSeries
  coverUrl: string
  /** The number of episodes, not counting the trailer. */
  episodeCount: number
  /** Contains at least one episode. */
  episodes: PlaylistEpisode[]
  /** The durations of all episodes. Undefined if the series can't be watched in landscape. */
  episodesMetadata?: EpisodeMetadata[]
  /** Only read on mount: later changes have no effect. */
  initialProgress: InitialProgress
  /** True if the clip was paused when `reopen` was called. The player then opens paused, too. */
  isOpenedPaused?: boolean
  /** The screen that opened the player, for analytics events. */
  source: string
  /** Opens the player again at the stored progress, because the viewer has continued elsewhere. */
  reopen: (isPaused: boolean) => void
  onBack: () => void
}

/** The player: a pager with one full-screen page for each episode. */
export function Playlist({
  series,
  coverUrl,
  episodeCount,
  episodes,
  episodesMetadata,
  initialProgress,
  isOpenedPaused = false,
  source,
  reopen,
  onBack,
}: PlaylistProps) {
  const isOnboardingFlow = source === ONBOARDING_SERIES_SOURCE
  const [start] = useState(initialProgress)
  const [isScreencastVisible, setIsScreencastVisible] = useState(false)
  const [isEpisodesListVisible, setIsEpisodesListVisible] = useState(false)
  const { pageHeight, measurePage } = usePageHeight('actualScreenHeight')

  const { timeline, isMovieModeAvailable, isMovieMode, isRotating } = useMovieMode(series, episodesMetadata)
  const { pager, reel, slots, setSource, goTo, handleArrival } = useEpisodeReel({
    series,
    episodes,
    start,
    isOpenedPaused,
    source,
    isMovieMode,
    isRotating,
    reopen,
    onBack,
  })
  const { episode, nextEpisode } = useEpisodeInView({ series, episodes, slots, isMovieMode })
  const movie = useMovie({
    series,
    initialProgress: start,
    episodes,
    timeline,
    isMovieMode,
    reel,
    jumpTo: goTo,
  })
  const navigateToEpisode = useListNavigation({
    series,
    initialProgress: start,
    episodes,
    goTo(page) {
      setSource('episode-list')
      goTo(page)
      setIsEpisodesListVisible(false)
    },
  })

  const goBack = useValueAsRef(
    useBackFromMovie({ seriesId: series.seriesId, isMovieMode, isOnboardingFlow, onBack }),
  )
  const renderPage = useCallback(
    ({ clip, isCurrent }: ReelSlot) => {
      const shown = episodes.find(({ id }) => id === clip.source.id)
      if (!shown) return null
      return (
        <EpisodePage
          key={shown.id}
          clip={clip}
          episode={shown}
          series={series}
          episodeCount={episodeCount}
          isOnboardingFlow={isOnboardingFlow}
          movie={isMovieModeAvailable ? movie : undefined}
          isCurrent={isCurrent}
          onScreencastPress={() => setIsScreencastVisible(true)}
          onOpenEpisodesList={() => setIsEpisodesListVisible(true)}
          onPlaylistHeaderBack={() => goBack.current()}
        />
      )
    },
    [episodes, series, episodeCount, isOnboardingFlow, isMovieModeAvailable, movie, goBack],
  )

  return (
    <View style={{ flex: 1, backgroundColor: 'black' }} onLayout={measurePage}>
      <CoverableContent isCovered={isScreencastVisible || isEpisodesListVisible}>
        <ReelPager
          ref={pager}
          reel={reel}
          slots={slots}
          pageCount={episodes.length}
          firstPage={start.indexInPlaylist}
          pageHeight={pageHeight}
          isPictureInPictureEnabled={usePictureInPictureTest()}
          preventsBackSwipe={isMovieMode}
          isInsideSafeArea={!isMovieMode}
          onArrive={handleArrival}
          renderPage={renderPage}
        />
        {isRotating && <OrientationChangingOverlay />}
        {episode && (
          <EpisodeGate
            series={series}
            episode={episode}
            nextEpisode={nextEpisode}
            onSuccessfulUnlock={() => {
              const clip = reel.getClip()
              // By now the viewer may have opened another episode and paused it. Don't resume that one.
              if (clip?.source.id === episode.id) clip.send({ type: 'play' })
            }}
          />
        )}
      </CoverableContent>
      <ScreencastInstructions visible={isScreencastVisible} onDismiss={() => setIsScreencastVisible(false)} />
      <EpisodesList
        visible={isEpisodesListVisible}
        seriesId={series.seriesId}
        seriesTitle={series.seriesTitle}
        coverUrl={coverUrl}
        firstEpisodeNumber={episodes[0]?.number ?? -1}
        numberOfEpisodes={episodeCount}
        episodes={episodes}
        afterClose={() => setIsEpisodesListVisible(false)}
        navigateToEpisode={navigateToEpisode}
      />
    </View>
  )
}

function usePictureInPictureTest() {
  const { payload } = useSafeABTest('testPictureInPicture')
  const ownChoice = Platform.select({ ios: payload?.enablePiPiOS, default: payload?.enablePiPAndroid })
  return ownChoice ?? payload?.enablePiP ?? false
}
