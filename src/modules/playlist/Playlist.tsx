import { useCallback, useEffect, useEffectEvent, useLayoutEffect, useMemo, useRef, useState } from 'react'
import { Platform, View } from 'react-native'
import Toast from 'react-native-toast-message'
import { trackInfo } from '@/analytics/trackInfo'
import { CoverableContent } from '@/components/CoverableContent'
import { useValueAsRef } from '@/components/useValueAsRef'
import {
  type EpisodeMetadata,
  isForSale,
  type PlayerSeries,
  type PlaylistEpisode,
} from '@/contract/records/playlist'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { EpisodeGate } from '@/modules/coins'
import { ReelPager, type ReelSlot, usePageHeight, useReel } from '@/modules/reel'
import { EpisodesList } from '@/modules/series'
import type { PagerHandle } from '@/platform/pager/pager.types'
import { setCurrentEpisode } from '@/state/slices/playlistSlice'
import { store } from '@/state/store'
import { useMovie } from './movie/useMovie'
import { useMovieMode } from './movie/useMovieMode'
import { useWayBack } from './movie/useWayBack'
import { OrientationChangingOverlay } from './OrientationChangingOverlay'
import type { PlayedSeries } from './playedSeries'
import { EpisodePage } from './player/EpisodePage'
import { describeEpisode } from './playlistFacts'
import { ScreencastInstructions } from './ScreencastInstructions'
import { findEpisodeIndex, type InitialProgress } from './startingPoint'
import { useEpisodeEvents } from './useEpisodeEvents'
import { useListNavigation } from './useListNavigation'
import { useStoreSignals } from './useStoreSignals'
import { useViewerPlace } from './useViewerPlace'

export interface PlaylistProps {
  series: PlayedSeries
  coverUrl: string
  facts: PlayerSeries
  /** At least one. */
  episodes: PlaylistEpisode[]
  /** Of all episodes, where the series can also be seen in landscape. */
  episodesMetadata?: EpisodeMetadata[]
  /** Read when the playlist opens. */
  initialProgress: InitialProgress
  /** The viewer had paused. */
  isPaused?: boolean
  source: string
  /** Opens the player again at the stored place, because the viewer has watched on another device. */
  onElsewhere: (isPaused: boolean) => void
  onBack: () => void
}

/** The series as a list of full-screen pages, one episode each. */
export function Playlist({
  series,
  coverUrl,
  facts,
  episodes,
  episodesMetadata,
  initialProgress,
  isPaused = false,
  source,
  onElsewhere,
  onBack,
}: PlaylistProps) {
  const { pageHeight, measurePage } = usePageHeight('actualScreenHeight')
  const [start] = useState(initialProgress)
  const [isScreencastVisible, setIsScreencastVisible] = useState(false)
  const [isEpisodesListVisible, setIsEpisodesListVisible] = useState(false)
  const isPictureInPictureEnabled = usePictureInPictureTest()

  const { timeline, isMovieModeAvailable, isMovieMode, isTurning } = useMovieMode(facts, episodesMetadata)

  const pager = useRef<PagerHandle>(null)
  const isJumping = useRef(false)
  function jumpTo(page: number) {
    isJumping.current = true
    pager.current?.jumpTo(page)
    isJumping.current = false
  }

  const viewerPlace = useViewerPlace({
    facts,
    isLinked: start.isLinked === true,
    isTurning,
    getClip: () => reel.getClip(),
    reopen: onElsewhere,
  })
  const { events, setSource } = useEpisodeEvents({
    facts,
    episodes,
    source,
    jumpTo,
    pause: () => reel.getClip()?.send({ type: 'pause' }),
    viewerPlace,
    onBack,
  })
  const { reel, slots } = useReel({
    sources: useMemo(
      () => episodes.map((episode) => toSource(episode, start, isMovieMode)),
      [episodes, start, isMovieMode],
    ),
    firstPage: start.indexInPlaylist,
    events,
    findPage: useFindPage(episodes),
    jumpTo,
  })
  useStoreSignals(reel)
  useLayoutEffect(() => {
    if (isPaused) reel.getClip()?.send({ type: 'pause' })
  }, [isPaused, reel])

  const movie = useMovie({
    facts,
    initialProgress: start,
    episodes,
    timeline,
    isMovieMode,
    reel,
    jumpTo(page) {
      viewerPlace.choosePlace()
      jumpTo(page)
    },
  })

  const idInView = slots.find(({ isCurrent }) => isCurrent)?.clip.source.id
  // Not by its page: another list has reached this drawing before the pager.
  const pageInView = episodes.findIndex(({ id }) => id === idInView)
  const episodeInView = episodes[pageInView]
  useEpisodeInView(facts, isMovieMode, episodeInView)

  useEffect(() => () => Toast.hide(), [])

  const navigateToEpisode = useListNavigation({
    facts,
    initialProgress: start,
    episodes,
    goTo(page) {
      setSource('episode-list')
      jumpTo(page)
      setIsEpisodesListVisible(false)
    },
  })

  const goBack = useValueAsRef(useWayBack(series, isMovieMode, onBack))
  const renderPage = useCallback(
    ({ clip, isCurrent }: ReelSlot) => {
      const episode = episodes.find(({ id }) => id === clip.source.id)
      if (!episode) return null
      return (
        <EpisodePage
          key={episode.id}
          clip={clip}
          episode={episode}
          series={series}
          movie={isMovieModeAvailable ? movie : undefined}
          isCurrent={isCurrent}
          onScreencastPress={() => setIsScreencastVisible(true)}
          onOpenEpisodesList={() => setIsEpisodesListVisible(true)}
          onPlaylistHeaderBack={() => goBack.current()}
        />
      )
    },
    [episodes, series, isMovieModeAvailable, movie, goBack],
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
          isPictureInPictureEnabled={isPictureInPictureEnabled}
          preventsBackSwipe={isMovieMode}
          isInsideSafeArea={!isMovieMode}
          onArrive={() => {
            if (!isJumping.current) setSource('user-scroll')
          }}
          renderPage={renderPage}
        />
        {isTurning && <OrientationChangingOverlay />}
        {episodeInView && (
          <EpisodeGate
            facts={facts}
            episode={episodeInView}
            nextEpisode={episodes[pageInView + 1]}
            onSuccessfulUnlock={() => {
              const clip = reel.getClip()
              // Or the viewer has gone back meanwhile, and may have paused there.
              if (clip?.source.id === episodeInView.id) clip.send({ type: 'play' })
            }}
          />
        )}
      </CoverableContent>
      <ScreencastInstructions visible={isScreencastVisible} onDismiss={() => setIsScreencastVisible(false)} />
      <EpisodesList
        visible={isEpisodesListVisible}
        seriesId={series.id}
        seriesTitle={series.title}
        coverUrl={coverUrl}
        firstEpisodeNumber={episodes[0]?.number ?? -1}
        numberOfEpisodes={series.episodeCount}
        episodes={episodes}
        afterClose={() => setIsEpisodesListVisible(false)}
        navigateToEpisode={navigateToEpisode}
      />
    </View>
  )
}

export function toSource(episode: PlaylistEpisode, start: InitialProgress, isMovieMode: boolean) {
  const { id, protectedStreamUrl, horizontalStreamUrl, posterUrl, horizontalPosterUrl } = episode
  // The movie goes on through an episode that exists upright only.
  const isWide = isMovieMode && Boolean(horizontalStreamUrl)
  return {
    id,
    uri: isWide ? horizontalStreamUrl : protectedStreamUrl,
    posterUrl: (isMovieMode && horizontalPosterUrl) || posterUrl,
    isWide,
    positionMillis: id === start.episodeId ? start.positionMillis : 0,
  }
}

/** Another list may come at any time: the viewer stays at the same episode. */
function useFindPage(episodes: PlaylistEpisode[]) {
  const shownEpisodes = useRef(episodes)
  return (clipId: number) => {
    const shown = shownEpisodes.current.find(({ id }) => id === clipId)
    shownEpisodes.current = episodes
    return Math.max(shown ? findEpisodeIndex(episodes, shown) : 0, 0)
  }
}

/** Tells the rest of the app which episode it is. */
function useEpisodeInView(facts: PlayerSeries, isMovieMode: boolean, episode?: PlaylistEpisode) {
  const { id, number, protectedStreamUrl: streamUrl, horizontalStreamUrl } = episode ?? {}
  useEffect(() => {
    if (id !== undefined && number !== undefined)
      store.dispatch(setCurrentEpisode({ [facts.seriesId]: { id, number } }))
  }, [facts.seriesId, id, number])

  // In the movie also one that exists upright only.
  const shownStreamUrl = (isMovieMode ? horizontalStreamUrl : streamUrl) ?? ''
  const isBlocked = episode !== undefined && isForSale({ ...episode, protectedStreamUrl: shownStreamUrl })
  const trackLocked = useEffectEvent(() => {
    if (!episode) return
    const payload = describeEpisode(facts, episode)
    if (streamUrl) trackInfo('locked_episode-with_stream_url-reached', { streamUrl, ...payload })
    else trackInfo('locked_episode-reached', payload)
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each episode
  useEffect(() => {
    if (isBlocked) trackLocked()
  }, [isBlocked, id])
}

function usePictureInPictureTest() {
  const { payload } = useSafeABTest('testPictureInPicture')
  const ownChoice = Platform.select({ ios: payload?.enablePiPiOS, default: payload?.enablePiPAndroid })
  return ownChoice ?? payload?.enablePiP ?? false
}
