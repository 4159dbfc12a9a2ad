import { useCallback, useEffect, useEffectEvent, useMemo, useRef, useState } from 'react'
import { Platform, View } from 'react-native'
import Toast from 'react-native-toast-message'
import { trackInfo } from '@/analytics/trackInfo'
import { useValueAsRef } from '@/components/useValueAsRef'
import type { PlaylistEpisode } from '@/contract/records/playlist'
import { useHasDurations } from '@/flags/useHasDurations'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { EpisodeGate } from '@/modules/coins'
import { ReelPager, type ReelSlot, usePageHeight, useReel } from '@/modules/reel'
import { EpisodesList } from '@/modules/series'
import type { PagerHandle } from '@/platform/pager.types'
import { useAppDispatch } from '@/state/hooks'
import { setCurrentEpisode } from '@/state/slices/playlistSlice'
import type { PlayedSeries } from './playedSeries'
import { EpisodePage } from './player/EpisodePage'
import { describeEpisode, type PlaylistFacts } from './playlistFacts'
import { ScreencastInstructions } from './ScreencastInstructions'
import { findSamePlace, type InitialProgress } from './startingPoint'
import { useEpisodeEvents } from './useEpisodeEvents'
import { useListNavigation } from './useListNavigation'
import { useStoreSignals } from './useStoreSignals'

export interface PlaylistProps {
  series: PlayedSeries
  coverUrl: string
  facts: PlaylistFacts
  /** At least one. */
  episodes: PlaylistEpisode[]
  /** Read when the playlist opens. */
  initialProgress: InitialProgress
  source: string
  onBack: () => void
}

/** The series as a list of full-screen pages, one episode each. */
export function Playlist({
  series,
  coverUrl,
  facts,
  episodes,
  initialProgress,
  source,
  onBack,
}: PlaylistProps) {
  const { pageHeight, measurePage } = usePageHeight('actualScreenHeight')
  const [start] = useState(initialProgress)
  const [isScreencastVisible, setIsScreencastVisible] = useState(false)
  const [isEpisodesListVisible, setIsEpisodesListVisible] = useState(false)
  const isPictureInPictureEnabled = usePictureInPictureTest()
  const includeEpisodesMetadata = useHasDurations()

  const pager = useRef<PagerHandle>(null)
  const isJumping = useRef(false)
  function jumpTo(page: number) {
    isJumping.current = true
    pager.current?.jumpTo(page)
    isJumping.current = false
  }

  const { events, setSource } = useEpisodeEvents({
    facts,
    episodes,
    source,
    jumpTo,
    pause: () => reel.getClip()?.tell('hold'),
    onBack,
  })
  const { reel, slots } = useReel({
    sources: useMemo(() => episodes.map((episode) => toSource(episode, start)), [episodes, start]),
    firstPage: start.indexInPlaylist,
    events,
    findPage: useFindPage(episodes),
    jumpTo,
  })
  useStoreSignals(reel)

  const idInView = slots.find(({ isCurrent }) => isCurrent)?.clip.source.id
  // Not by its page: another list has reached this drawing before the pager.
  const pageInView = episodes.findIndex(({ id }) => id === idInView)
  const episodeInView = episodes[pageInView]
  useEpisodeInView(facts, episodeInView)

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

  const goBack = useValueAsRef(onBack)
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
          isCurrent={isCurrent}
          onScreencastPress={() => setIsScreencastVisible(true)}
          onOpenEpisodesList={() => setIsEpisodesListVisible(true)}
          onPlaylistHeaderBack={() => goBack.current()}
        />
      )
    },
    [episodes, series, goBack],
  )

  return (
    <View style={{ flex: 1, backgroundColor: 'black' }} onLayout={measurePage}>
      <ReelPager
        ref={pager}
        reel={reel}
        slots={slots}
        pageCount={episodes.length}
        firstPage={start.indexInPlaylist}
        pageHeight={pageHeight}
        isPictureInPictureEnabled={isPictureInPictureEnabled}
        onArrive={() => {
          if (!isJumping.current) setSource('user-scroll')
        }}
        renderPage={renderPage}
      />
      {episodeInView && (
        <EpisodeGate
          series={{ ...facts, includeEpisodesMetadata }}
          episode={episodeInView}
          nextEpisode={episodes[pageInView + 1]}
          onSuccessfulUnlock={() => reel.getClip()?.tell('release')}
        />
      )}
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

const toSource = ({ id, protectedStreamUrl, posterUrl }: PlaylistEpisode, start: InitialProgress) => ({
  id,
  uri: protectedStreamUrl,
  posterUrl,
  positionMillis: id === start.episodeId ? start.positionMillis : 0,
})

/** Another list may come at any time: the viewer stays at the same episode. */
function useFindPage(episodes: PlaylistEpisode[]) {
  const shownEpisodes = useRef(episodes)
  return (clipId: number) => {
    const shown = shownEpisodes.current.find(({ id }) => id === clipId)
    shownEpisodes.current = episodes
    return Math.max(shown ? findSamePlace(episodes, shown) : 0, 0)
  }
}

/** Tells the rest of the app which episode it is. */
function useEpisodeInView(facts: PlaylistFacts, episode?: PlaylistEpisode) {
  const dispatch = useAppDispatch()
  const { id, number, protectedStreamUrl, cost } = episode ?? {}
  useEffect(() => {
    if (id !== undefined && number !== undefined)
      dispatch(setCurrentEpisode({ [facts.seriesId]: { id, number } }))
  }, [dispatch, facts.seriesId, id, number])

  const isLocked = episode !== undefined && !protectedStreamUrl && Number(cost) > 0 && Number(number) > 1
  const trackLocked = useEffectEvent(() => {
    if (episode) trackInfo('locked_episode-reached', describeEpisode(facts, episode))
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each episode
  useEffect(() => {
    if (isLocked) trackLocked()
  }, [isLocked, id])
}

function usePictureInPictureTest() {
  const { payload } = useSafeABTest('testPictureInPicture')
  const ownChoice = Platform.select({ ios: payload?.enablePiPiOS, default: payload?.enablePiPAndroid })
  return ownChoice ?? payload?.enablePiP ?? false
}
