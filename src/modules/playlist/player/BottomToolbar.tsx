import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { Box } from '@/components/Box'
import { Icon } from '@/components/Icon'
import { PressableOpacity } from '@/components/PressableOpacity'
import { Fade, type Playback, usePlayback } from '@/modules/reel'
import { useTranslation } from '@/texts/useTranslation'
import { BOTTOM_TOOLBAR_HEIGHT } from './constants'
import { ProgressStamp } from './ProgressStamp'
import { SeekSlider } from './SeekSlider'

export interface BottomToolbarProps {
  playback: Playback
  isVisible: boolean
  onTogglePlay: () => void
  onSeekSliderStart: () => void
  onSeekSliderComplete: (value: number) => void
}

export function BottomToolbar({
  playback,
  isVisible,
  onTogglePlay,
  onSeekSliderStart,
  onSeekSliderComplete,
}: BottomToolbarProps) {
  const { t } = useTranslation()
  const { bottom } = useSafeAreaInsets()
  const isPlaying = usePlayback(playback, (info) => info.isPlaying)
  return (
    <Box position="absolute" left={0} right={0} bottom={0} height={bottom + BOTTOM_TOOLBAR_HEIGHT}>
      <Fade isVisible={isVisible} style={{ flex: 1, backgroundColor: 'black' }}>
        <Box
          flexDirection="row"
          justifyContent="space-between"
          alignItems="center"
          paddingHorizontal={34}
          paddingVertical={20}
        >
          <PressableOpacity
            hitSlop={20}
            onPress={onTogglePlay}
            aria-label={t(isPlaying ? 'playlist:pause' : 'ui:play')}
            testID="player-toggle"
          >
            <Icon name={isPlaying ? 'pause' : 'play'} size={22} />
          </PressableOpacity>
          <ProgressStamp playback={playback} />
        </Box>
      </Fade>
      <Box position="absolute" left={0} right={0} top={-18}>
        <SeekSlider
          playback={playback}
          isVisible={isVisible}
          onStart={onSeekSliderStart}
          onComplete={onSeekSliderComplete}
        />
      </Box>
    </Box>
  )
}
