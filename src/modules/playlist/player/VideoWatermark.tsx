import { useMemo } from 'react'
import { StyleSheet } from 'react-native'
import Animated, { useAnimatedStyle, withTiming } from 'react-native-reanimated'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { isTablet } from '@/client/cachedDeviceInfo'
import { LogoSvg } from '@/components/LogoSvg'
import { Text } from '@/components/Text'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { type Clip, usePlayback } from '@/modules/reel'
import { runtimeEnvVariables } from '@/state/configuration'

const OPACITY = 0.5
const FADE_MS = 300

/** Distances from the page's edges. Each episode uses the next corner. */
const corners: { top: number; left?: number; right?: number }[] = [
  { top: 20, right: 18 },
  { top: 40, right: 28 },
  { top: 44, left: 23 },
  { top: 23, left: 31 },
]

const size = isTablet ? { width: 160, height: 80 } : { width: 80, height: 40 }
const margin = isTablet ? { top: 0, side: 70 } : { top: 80, side: 0 }

/** Returns the size and position of the watermark. Without a seed, it is in a random corner. */
export function useWatermarkConfig(seed?: number) {
  const insets = useSafeAreaInsets()
  return useMemo(() => {
    const index = seed === undefined ? Math.round(Math.random() * 3) : Math.round(seed) % corners.length
    const { top, left, right } = corners[index] ?? { top: 20, right: 18 }
    const position = {
      top: top + insets.top + margin.top,
      ...(left !== undefined && { left: left + insets.left + margin.side }),
      ...(right !== undefined && { right: right + insets.right + margin.side }),
    }
    return { size, position }
  }, [seed, insets])
}

interface VideoWatermarkProps {
  opacity: number
  config: ReturnType<typeof useWatermarkConfig>
}

/** Shows the logo and the name of the app. */
export function VideoWatermark({ opacity, config }: VideoWatermarkProps) {
  const fade = useAnimatedStyle(() => ({ opacity: withTiming(opacity, { duration: FADE_MS }) }))
  const { width, height } = config.size
  return (
    <Animated.View
      testID="watermark"
      aria-hidden
      pointerEvents="none"
      style={[styles.frame, config.size, config.position, fade]}
    >
      <LogoSvg scale={height / 48} source="header" />
      <Text fontSize={width / 8} lineHeight={width / 6} weight="bold" numberOfLines={1} selectable={false}>
        {runtimeEnvVariables.appDisplayName}
      </Text>
    </Animated.View>
  )
}

interface ClipWatermarkProps {
  clip: Clip
  episodeNumber: number
}

/** Shows the watermark on a clip if the experiment enables it. */
export function EpisodeWatermark(props: ClipWatermarkProps) {
  const { payload } = useSafeABTest('testVideoWatermark')
  return payload?.watermarkEnabled ? <ClipWatermark {...props} /> : null
}

function ClipWatermark({ clip, episodeNumber }: ClipWatermarkProps) {
  const hasFrame = usePlayback(clip, (info) => info.hasFrame)
  const config = useWatermarkConfig(episodeNumber)
  return <VideoWatermark opacity={hasFrame ? OPACITY : 0} config={config} />
}

const styles = StyleSheet.create({
  frame: {
    position: 'absolute',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
  },
})
