import { router, useIsFocused } from 'expo-router'
import { useMemo } from 'react'
import { closeScreen } from '@/components/closeScreen'
import { useIsInBackground } from '@/components/useIsInBackground'
import type { PlayerSeries } from '@/contract/records/playlist'
import { returnToHomeEntry } from '@/platform/links/browserHistory'
import { ONBOARDING_FLOW_SOURCE, ONBOARDING_SERIES_SOURCE } from '@/state/appConstants'
import type { PlaylistSeriesInfo } from '@/state/slices/playlistSlice'
import { store } from '@/state/store'
import { EpisodePreloader } from './EpisodePreloader'
import { LoadingPage } from './LoadingPage'
import { useIsMovieModePending } from './movie/useIsMovieModePending'
import { Playlist } from './Playlist'
import { chooseStart } from './startingPoint'
import { useBackButton } from './useBackButton'
import { useOpeningEvents } from './useOpeningEvents'
import { useProgressRequest } from './useProgressRequest'
import { useSeriesPlaylist } from './useSeriesPlaylist'
import { useStart } from './useStart'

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
  const playlistRequest = useSeriesPlaylist(seriesId)
  const { playlist, episodes, isFetching } = playlistRequest
  const isProgressPending = useProgressRequest(seriesId)
  const isMovieModePending = useIsMovieModePending(playlist?.isHorizontalReady === true)
  const isInFront = useIsFocused()
  const isInBackground = useIsInBackground()

  const { start, isPaused, count, reopen } = useStart(() => {
    // Wait until the viewer can see the player, because it immediately reports its episode as watched.
    if (!isInFront || isInBackground || isMovieModePending) return undefined
    return chooseStart({
      episodes,
      progress: store.getState().seriesProgress[seriesId],
      linkedEpisodeNumber: episodeNumber,
      isFetching,
      isProgressPending,
    })
  }, clearEpisodeNumber)

  const { title = '', coverUrl = '', metadataTestVariantId, metadataTestVariantName } = info ?? {}
  const { id: branchId = -1, name: branchName = '' } = playlist?.branchData ?? {}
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
  useOpeningEvents({
    series,
    source,
    // Wait for the series' title, too, because the event contains it.
    isOpened: branchId > 0 && !lookup.isLoading,
    isEmpty: episodes.length === 0 && !isFetching,
  })

  const isOnboardingFlow = source === ONBOARDING_SERIES_SOURCE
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
    const { hasFailed, retry } = seriesId === 0 ? lookup : playlistRequest
    return (
      <>
        {/* Preloads the episode from the stored progress, which is usually right: most viewers only use one device. */}
        {(isProgressPending || isInBackground) && episodes.length > 0 && (
          <EpisodePreloader seriesId={seriesId} linkedEpisodeNumber={episodeNumber} />
        )}
        <LoadingPage
          title={title}
          isOnboardingFlow={isOnboardingFlow}
          hasFailed={hasFailed}
          onRetry={retry}
          onBack={goBack}
        />
      </>
    )
  }
  const hasTrailer = episodes[0]?.number === 0
  return (
    <Playlist
      key={count}
      series={series}
      coverUrl={coverUrl}
      episodeCount={(playlist?.totalEpisodesPublished ?? 0) - (hasTrailer ? 1 : 0)}
      episodes={episodes}
      episodesMetadata={playlist?.isHorizontalReady ? playlist.episodesMetadata : undefined}
      initialProgress={start}
      isOpenedPaused={isPaused}
      source={source}
      reopen={reopen}
      onBack={goBack}
    />
  )
}
