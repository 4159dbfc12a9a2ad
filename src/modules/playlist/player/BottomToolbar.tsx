import { LinearGradient } from 'expo-linear-gradient'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { Box } from '@/components/Box'
import { Icon } from '@/components/Icon'
import { PressableOpacity } from '@/components/PressableOpacity'
import { useIsLandscape } from '@/components/window'
import { useSafeFlag } from '@/flags/useSafeFlag'
import { Fade, type Playback, usePlayback } from '@/modules/reel'
import { AirPlayButton } from '@/platform/video/airPlayButton'
import { useTranslation } from '@/texts/useTranslation'
import { getMovieDuration } from '../movie/timeline'
import type { Movie } from '../movie/useMovie'
import { BOTTOM_TOOLBAR_HEIGHT, LANDSCAPE_TOOLBAR_HEIGHT } from './constants'
import { OrientationActionButton } from './OrientationActionButton'
import { ProgressStamp } from './ProgressStamp'
import { SeekSlider, SLIDER_HEIGHT } from './SeekSlider'
import { SliderBreakPoints } from './SliderBreakPoints'

export interface BottomToolbarProps {
  seriesId: number
  /** The position in the episode or, in movie mode, in the whole movie. */
  playback: Playback
  /** Undefined if the series can't be watched in movie mode. */
  movie?: Movie
  isVisible: boolean
  /** `EpisodeGate`, the offer to unlock the episode, is open. In landscape, it covers the right half of the page. */
  isBesideGate?: boolean
  onTogglePlay: () => void
  onSeekSliderStart: () => void
  onSeekSliderComplete: (value: number) => void
}

/** Keeps the slider away from the screen's edges, where phones start the back gesture. */
const SIDE_PADDING = 34

export function BottomToolbar({
  seriesId,
  playback,
  movie,
  isVisible,
  isBesideGate = false,
  onTogglePlay,
  onSeekSliderStart,
  onSeekSliderComplete,
}: BottomToolbarProps) {
  const { t } = useTranslation()
  const insets = useSafeAreaInsets()
  const isPlaying = usePlayback(playback, (info) => info.isPlaying)
  const isLandscape = useIsLandscape()
  const isAirPlayEnabled = useSafeFlag('featureAirPlay')
  const barHeight = isLandscape ? LANDSCAPE_TOOLBAR_HEIGHT : BOTTOM_TOOLBAR_HEIGHT
  const isMovieMode = movie?.isMovieMode ?? false
  const stamp = <ProgressStamp playback={playback} isMovieMode={isMovieMode} />
  return (
    <Box
      position="absolute"
      left={0}
      right={isBesideGate ? '50%' : 0}
      bottom={0}
      height={insets.bottom + barHeight}
    >
      <Fade isVisible={isVisible} style={{ flex: 1, backgroundColor: isMovieMode ? undefined : 'black' }}>
        {isMovieMode && (
          <LinearGradient
            colors={['transparent', 'rgba(0, 0, 0, 0.7)']}
            pointerEvents="none"
            style={{ position: 'absolute', top: -50, left: 0, right: 0, bottom: 0 }}
          />
        )}
        <Box
          flexDirection="row"
          justifyContent="space-between"
          alignItems="center"
          paddingLeft={SIDE_PADDING + insets.left}
          paddingRight={SIDE_PADDING + insets.right}
          paddingVertical={isMovieMode ? 10 : 20}
        >
          <PressableOpacity
            hitSlop={20}
            onPress={onTogglePlay}
            aria-label={t(isPlaying ? 'playlist:pause' : 'ui:play')}
            testID="player-toggle"
            style={{ flexDirection: 'row', alignItems: 'center', gap: 10 }}
          >
            <Icon name={isPlaying ? 'pause' : 'play'} size={22} />
            {movie && stamp}
          </PressableOpacity>
          {movie ? (
            <Box flexDirection="row" alignItems="center" gap={12}>
              {isAirPlayEnabled && isMovieMode && isLandscape && <AirPlayButton />}
              <OrientationActionButton seriesId={seriesId} />
            </Box>
          ) : (
            stamp
          )}
        </Box>
      </Fade>
      <Box
        position="absolute"
        left={SIDE_PADDING + insets.left}
        right={SIDE_PADDING + insets.right}
        top={-SLIDER_HEIGHT / 2}
      >
        {isVisible && movie?.isMovieMode && (
          <SliderBreakPoints
            sliderBreakPoints={movie.sliderBreakPoints}
            durationMillis={getMovieDuration(movie.timeline)}
          />
        )}
        <SeekSlider
          playback={playback}
          isVisible={isVisible}
          isMovieMode={isMovieMode}
          onStart={onSeekSliderStart}
          onComplete={onSeekSliderComplete}
        />
      </Box>
    </Box>
  )
}
