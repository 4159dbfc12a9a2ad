import { router, useIsFocused } from 'expo-router'
import { useEffect, useEffectEvent, useMemo, useState } from 'react'
import { trackInfo } from '@/analytics/trackInfo'
import { closeScreen } from '@/components/closeScreen'
import { useIsInBackground } from '@/components/useIsInBackground'
import type { PlayerSeries } from '@/contract/records/playlist'
import { adjustService } from '@/modules/attribution'
import { returnToHomeEntry } from '@/platform/links/browserHistory'
import { ONBOARDING_FLOW_SOURCE, ONBOARDING_SERIES_SOURCE } from '@/state/appConstants'
import type { PlaylistSeriesInfo } from '@/state/slices/playlistSlice'
import { store } from '@/state/store'
import { EpisodePreloader } from './EpisodePreloader'
import { LoadingPage } from './LoadingPage'
import { useIsMovieModePending } from './movie/useIsMovieModePending'
import { Playlist } from './Playlist'
import { chooseStart, type InitialProgress } from './startingPoint'
import { useBackButton } from './useBackButton'
import { useProgressRequest } from './useProgressRequest'
import { useSeriesPlaylist } from './useSeriesPlaylist'

interface PlaylistLoaderProps {
  /** 0 until the series has been found, because some links only contain its slug. */
  seriesId: number
  slug: string
  info?: PlaylistSeriesInfo
  /** The state of the request that finds the series of a link. */
  lookup: { isLoading: boolean; hasFailed: boolean; retry: () => void }
  source: string
  episodeNumber?: string
  clearEpisodeNumber: () => void
}

/** Loads the episodes and the viewer's progress, then opens the player. */
export function PlaylistLoader({
  seriesId,
  slug,
  info,
  lookup,
  source,
  episodeNumber,
  clearEpisodeNumber,
}: PlaylistLoaderProps) {
  const { playlist, episodes, isFetching, hasFailed, retry } = useSeriesPlaylist(seriesId)
  const isProgressPending = useProgressRequest(seriesId)
  const isMovieModePending = useIsMovieModePending(playlist?.isHorizontalReady === true)
  const [start, setStart] = useState<InitialProgress>()
  const isInFront = useIsFocused()
  const isInBackground = useIsInBackground()
  const [opening, setOpening] = useState({ count: 1, isPaused: false })

  // Only set the starting point once, because progress that is stored during playback must not move the player. Wait
  // until the viewer can see the player, because it immediately reports its episode as watched.
  if (!start && isInFront && !isInBackground && !isMovieModePending) {
    const progress = store.getState().seriesProgress[seriesId]
    const due = chooseStart({
      episodes,
      progress,
      linkedEpisodeNumber: episodeNumber,
      isFetching,
      isProgressPending,
    })
    if (due) setStart(due)
  }
  const handleStart = useEffectEvent(clearEpisodeNumber)
  const isStarted = start !== undefined
  useEffect(() => {
    if (isStarted) handleStart()
  }, [isStarted])

  const isOnboardingFlow = source === ONBOARDING_SERIES_SOURCE
  const { title = '', coverUrl = '', metadataTestVariantId, metadataTestVariantName } = info ?? {}
  const { id: branchId = -1, name: branchName = '' } = playlist?.branchData ?? {}
  const publishedEpisodes = playlist?.totalEpisodesPublished ?? 0
  const episodeCount = episodes[0]?.number === 0 ? publishedEpisodes - 1 : publishedEpisodes

  const series = useMemo<PlayerSeries>(
    () => ({
      seriesId,
      seriesSlug: slug,
      seriesTitle: title,
      branchId,
      branchName,
      metadataTestVariantId,
      metadataTestVariantName,
    }),
    [seriesId, slug, title, branchId, branchName, metadataTestVariantId, metadataTestVariantName],
  )

  const trackOpening = useEffectEvent(() => {
    trackInfo('series-opened', { ...series, source })
    void adjustService.trackEvent('view_content')
  })
  const isOpened = branchId > 0 && !lookup.isLoading
  useEffect(() => {
    if (isOpened) trackOpening()
  }, [isOpened])

  const isEmpty = episodes.length === 0 && !isFetching
  useEffect(() => {
    if (isEmpty) trackInfo('series-playlist-rendered-empty', { seriesId, seriesSlug: slug, source })
  }, [isEmpty, seriesId, slug, source])

  function goBack() {
    if (isOnboardingFlow) {
      const home = { pathname: '/(tabs)', params: { source: ONBOARDING_FLOW_SOURCE } } as const
      returnToHomeEntry(() => router.replace(home))
    } else {
      closeScreen()
    }
  }

  useBackButton(goBack)

  if (!start || episodes.length === 0) {
    return (
      <>
        {/* Preloads the episode from the stored progress, which is usually right: most viewers only use one device. */}
        {(isProgressPending || isInBackground) && episodes.length > 0 && (
          <EpisodePreloader seriesId={seriesId} linkedEpisodeNumber={episodeNumber} />
        )}
        <LoadingPage
          title={title}
          isOnboardingFlow={isOnboardingFlow}
          hasFailed={hasFailed || (seriesId === 0 && lookup.hasFailed)}
          onRetry={() => void (seriesId === 0 ? lookup.retry() : retry())}
          onBack={goBack}
        />
      </>
    )
  }
  return (
    <Playlist
      key={opening.count}
      series={series}
      coverUrl={coverUrl}
      episodeCount={episodeCount}
      episodes={episodes}
      episodesMetadata={playlist?.isHorizontalReady ? playlist.episodesMetadata : undefined}
      initialProgress={start}
      isOpenedPaused={opening.isPaused}
      source={source}
      reopen={(isPaused) => {
        setOpening({ count: opening.count + 1, isPaused })
        setStart(undefined)
      }}
      onBack={goBack}
    />
  )
}
