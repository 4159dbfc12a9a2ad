import { LinearGradient } from 'expo-linear-gradient'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { Box } from '@/components/Box'
import { useIsLandscape } from '@/components/window'
import type { PlayerSeries } from '@/contract/records/playlist'
import { Fade } from '@/modules/reel'
import { useAppSelector } from '@/state/hooks'
import { BottomToolbar, type BottomToolbarProps } from './BottomToolbar'
import { BOTTOM_TOOLBAR_HEIGHT } from './constants'
import { PlaylistItemHeader } from './PlaylistItemHeader'
import { SidePanel } from './SidePanel'

interface ControlsProps extends Omit<BottomToolbarProps, 'seriesId'> {
  series: PlayerSeries
  episodeCount: number
  isOnboardingFlow: boolean
  episodeNumber: number
  onPlaylistHeaderBack: () => void
  onScreencastPress: () => void
  onOpenEpisodesList: () => void
}

export function Controls({
  series,
  episodeCount,
  isOnboardingFlow,
  episodeNumber,
  onPlaylistHeaderBack,
  onScreencastPress,
  onOpenEpisodesList,
  ...toolbar
}: ControlsProps) {
  const { isVisible, movie } = toolbar
  const isMovieMode = movie?.isMovieMode ?? false
  const isLandscape = useIsLandscape() && isMovieMode
  // In portrait, `EpisodeGate`, which offers to unlock the episode, covers all controls except the back button.
  const isGateOpen = useAppSelector(({ session }) => session.isEpisodeGateVisible)
  const insets = useSafeAreaInsets()
  return (
    <>
      <Fade isVisible={isVisible} style={{ position: 'absolute', top: 0, left: 0, right: 0 }}>
        <LinearGradient
          colors={['rgba(0, 0, 0, 0.7)', 'transparent']}
          pointerEvents="none"
          style={{ position: 'absolute', top: 0, left: 0, right: 0, height: insets.top + 110 }}
        />
        <Box
          paddingTop={insets.top + (isLandscape ? 36 : 6)}
          paddingLeft={isLandscape ? Math.max(insets.left, 25) : 0}
          width={isLandscape ? '40%' : undefined}
        >
          <PlaylistItemHeader
            title={series.seriesTitle}
            rightTitle={isMovieMode ? undefined : `${episodeNumber} / ${episodeCount}`}
            isOnboardingFlow={isOnboardingFlow}
            onBackPress={onPlaylistHeaderBack}
          />
        </Box>
      </Fade>
      <Fade
        isVisible={isVisible && !isGateOpen && !isMovieMode}
        style={{ position: 'absolute', right: 10, bottom: insets.bottom + BOTTOM_TOOLBAR_HEIGHT + 25 }}
      >
        <SidePanel
          seriesSlug={series.seriesSlug}
          onScreencastPress={onScreencastPress}
          onOpenEpisodesList={onOpenEpisodesList}
        />
      </Fade>
      {(!isGateOpen || isLandscape) && (
        <BottomToolbar seriesId={series.seriesId} isBesideGate={isGateOpen} {...toolbar} />
      )}
    </>
  )
}
