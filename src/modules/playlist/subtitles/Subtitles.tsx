import { Platform } from 'react-native'
import { Box } from '@/components/Box'
import { Text } from '@/components/Text'
import { type Playback, usePlayback } from '../playback'
import { type SubtitlesSource, useSubtitles } from './useSubtitles'

const fontSize = Platform.OS === 'android' ? 21.5 : 25

/** The line of the moment, over the lower part of the picture. */
export function Subtitles({ playback, ...source }: SubtitlesSource & { playback: Playback }) {
  const parser = useSubtitles(source)
  const line = usePlayback(
    playback,
    ({ positionMillis }) => parser?.findTextFromPosition({ positionMs: positionMillis }) ?? '',
  )
  if (line === '') return null
  return (
    <Box position="absolute" top="75%" left={15} right={15}>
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
