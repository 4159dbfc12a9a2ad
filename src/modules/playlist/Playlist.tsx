import { useCallback, useEffect, useRef, useState } from 'react'
import { Platform, View } from 'react-native'
import Toast from 'react-native-toast-message'
import { useValueAsRef } from '@/components/useValueAsRef'
import type { PlaylistEpisode } from '@/contract/records/playlist'
import { useHasDurations } from '@/flags/useHasDurations'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { EpisodeGate } from '@/modules/coins'
import { EpisodesList } from '@/modules/series'
import { Pager } from '@/platform/pager'
import { useAppDispatch } from '@/state/hooks'
import { setCurrentEpisode } from '@/state/slices/playlistSlice'
import { PlayerSlot, type SlotContent } from './player/PlayerSlot'
import { VideoPlayer } from './player/VideoPlayer'
import type { PlayedSeries, PlayerEvents, VideoPlayerHandle } from './playerEvents'
import type { PlaylistFacts } from './playlistFacts'
import type { InitialProgress } from './startingPoint'
import { useEpisodeEvents } from './useEpisodeEvents'
import { useListNavigation } from './useListNavigation'
import { usePageHeight } from './usePageHeight'
import { usePlayerPager } from './usePlayerPager'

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
  const dispatch = useAppDispatch()
  const { pageHeight, measurePage } = usePageHeight()
  const [start] = useState(initialProgress)
  const { pager, currentPage, slots, onServed, ...pagerEvents } = usePlayerPager(
    episodes,
    start.indexInPlaylist,
  )
  const [isEpisodesListVisible, setIsEpisodesListVisible] = useState(false)
  const isPictureInPictureEnabled = usePictureInPictureTest()
  const includeEpisodesMetadata = useHasDurations()

  const isJumping = useRef(false)
  function jumpTo(page: number) {
    isJumping.current = true
    pager.current?.jumpTo(page)
    isJumping.current = false
  }

  const [handles] = useState(() => new Map<number, VideoPlayerHandle>())
  const episodeInView = episodes[currentPage]
  const { id, number } = episodeInView ?? { id: -1, number: 0 }
  const idInView = useValueAsRef(id)
  const getPlayerInView = useCallback(() => handles.get(idInView.current), [handles, idInView])
  useStoreSignals(getPlayerInView)

  const { setSource, finishSeries, ...episodeEvents } = useEpisodeEvents({
    facts,
    episodes,
    source,
    jumpTo,
    getPlayerInView,
    onBack,
  })
  const events = useValueAsRef<PlayerEvents>({
    ...episodeEvents,
    onOpenEpisodesList: () => setIsEpisodesListVisible(true),
    onPlaylistHeaderBack: onBack,
  })

  useEffect(() => {
    dispatch(setCurrentEpisode({ [series.id]: { id, number } }))
  }, [dispatch, series.id, id, number])

  useEffect(() => () => Toast.hide(), [])

  const navigateToEpisode = useListNavigation({
    facts: { ...facts, initialProgress: start },
    episodes,
    goTo(page) {
      setSource('episode-list')
      jumpTo(page)
      setIsEpisodesListVisible(false)
    },
  })

  const renderPage = useCallback(
    ({ page, ...slot }: SlotContent) => {
      const episode = episodes[page]
      if (!episode) return null
      return (
        <VideoPlayer
          {...slot}
          key={episode.id}
          episode={episode}
          series={series}
          startingPositionMillis={episode.id === start.episodeId ? start.positionMillis : 0}
          events={events}
          handles={handles}
          onServed={() => onServed(page)}
        />
      )
    },
    [episodes, series, start, events, handles, onServed],
  )

  return (
    <View style={{ flex: 1, backgroundColor: 'black' }} onLayout={measurePage}>
      <Pager
        ref={pager}
        pageCount={episodes.length}
        initialPage={start.indexInPlaylist}
        pageHeight={pageHeight}
        onApproach={pagerEvents.onApproach}
        onArrive={(page) => {
          if (!isJumping.current) setSource('user-scroll')
          handles.get(episodes[page]?.id ?? -1)?.startAhead()
          pagerEvents.onArrive(page)
        }}
        pages={slots.map((slot, index) => ({
          key: String(index),
          page: slot.page,
          content: (
            <PlayerSlot
              {...slot}
              isPictureInPictureEnabled={isPictureInPictureEnabled}
              renderPage={renderPage}
            />
          ),
        }))}
      />
      {episodeInView && (
        <EpisodeGate
          series={{ ...facts, includeEpisodesMetadata }}
          episode={episodeInView}
          nextEpisode={episodes[currentPage + 1]}
          onSuccessfulUnlock={() => getPlayerInView()?.clearPauseByExternalTriggerFlag()}
        />
      )}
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

function usePictureInPictureTest() {
  const { payload } = useSafeABTest('testPictureInPicture')
  const ownChoice = Platform.select({ ios: payload?.enablePiPiOS, default: payload?.enablePiPAndroid })
  return ownChoice ?? payload?.enablePiP ?? false
}
