import { useEffect, useState } from 'react'
import { Platform } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { Box } from '@/components/Box'
import { Text } from '@/components/Text'
import { FADE_MS, type Playback, usePlayback } from '@/modules/reel'
import { BOTTOM_TOOLBAR_HEIGHT } from '../player/constants'
import { type SubtitlesSource, useSubtitles } from './useSubtitles'

const fontSize = Platform.OS === 'android' ? 21.5 : 25

interface SubtitlesProps extends SubtitlesSource {
  playback: Playback
  isMovieMode: boolean
  isOverlayVisible: boolean
}

/** Width of the buttons at the right edge. */
const CONTROLS_WIDTH = 70
/** Distance between the text and the slider. */
const SLIDER_MARGIN = 12

/** Shows the current subtitle in the lower part of the clip, beside the controls or, in movie mode, above them. */
export function Subtitles({ playback, isMovieMode, isOverlayVisible, ...source }: SubtitlesProps) {
  // Subtitles become wider only after the controls have faded out. Otherwise a long text would overlap the controls.
  const [isBesideControls, setIsBesideControls] = useState(isOverlayVisible)
  if (isOverlayVisible && !isBesideControls) setIsBesideControls(true)
  useEffect(() => {
    if (isOverlayVisible) return
    const timer = setTimeout(() => setIsBesideControls(false), FADE_MS)
    return () => clearTimeout(timer)
  }, [isOverlayVisible])
  const parser = useSubtitles(source)
  const { bottom } = useSafeAreaInsets()
  const text = usePlayback(
    playback,
    ({ positionMillis }) => parser?.findTextFromPosition({ positionMs: positionMillis }) ?? '',
  )
  if (text === '') return null
  return (
    <Box
      position="absolute"
      left={15}
      right={isBesideControls && !isMovieMode ? CONTROLS_WIDTH : 15}
      top={0}
      bottom={0}
      pointerEvents="none"
    >
      {/* This empty space shrinks if a long text or a small window would otherwise push the text onto the slider. */}
      <Box height={isOverlayVisible && isMovieMode ? '65%' : '75%'} flexShrink={1} />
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
        {text}
      </Text>
      {isOverlayVisible && <Box height={bottom + BOTTOM_TOOLBAR_HEIGHT + SLIDER_MARGIN} />}
    </Box>
  )
}
