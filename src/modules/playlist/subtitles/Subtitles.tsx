import { Platform } from 'react-native'
import { Box } from '@/components/Box'
import { Text } from '@/components/Text'
import { type Playback, usePlayback } from '@/modules/reel'
import { type SubtitlesSource, useSubtitles } from './useSubtitles'

const fontSize = Platform.OS === 'android' ? 21.5 : 25

interface SubtitlesProps extends SubtitlesSource {
  playback: Playback
  isMovieMode: boolean
  isOverlayVisible: boolean
}

/** What the buttons at the right edge take. */
const CONTROLS_WIDTH = 70

/** The line of the moment, over the lower part of the picture: beside the controls, or in a movie above them. */
export function Subtitles({ playback, isMovieMode, isOverlayVisible, ...source }: SubtitlesProps) {
  const parser = useSubtitles(source)
  const line = usePlayback(
    playback,
    ({ positionMillis }) => parser?.findTextFromPosition({ positionMs: positionMillis }) ?? '',
  )
  if (line === '') return null
  return (
    <Box
      position="absolute"
      left={15}
      right={isOverlayVisible && !isMovieMode ? CONTROLS_WIDTH : 15}
      top={isOverlayVisible && isMovieMode ? '65%' : '75%'}
      pointerEvents="none"
    >
      <Text
        testID="subtitles"
        size="xxl"
        fontSize={fontSize}
        lineHeight={fontSize * 1.25}
        textAlign="center"
        textShadowColor="rgba(0, 0, 0, 0.85)"
        textShadowOffset={{ width: 1.5, height: 1.5 }}
        textShadowRadius={1}
        selectable={false}
      >
        {line}
      </Text>
    </Box>
  )
}
