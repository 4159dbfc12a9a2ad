import { Box } from '@/components/Box'
import { Text } from '@/components/Text'
import { type Playback, type PlaybackInfo, usePlayback } from '@/modules/reel'

const toClock = (ms: number) =>
  [Math.floor(ms / 60_000), Math.floor(ms / 1000) % 60].map((part) => String(part).padStart(2, '0')).join(':')

const describe = ({ positionMillis, durationMillis }: PlaybackInfo) =>
  `in-ep pos: ${toClock(positionMillis)}\nep-durati: ${toClock(durationMillis)}`

/** For testers, who turn it on in the developer menu. */
export function VideoDebugBox({ playback, episodeNumber }: { playback: Playback; episodeNumber: number }) {
  return (
    <Box
      position="absolute"
      top={120}
      left={50}
      width={150}
      padding={5}
      borderRadius={5}
      backgroundColor="rgba(255,255,255,0.6)"
      pointerEvents="none"
    >
      <Text size="sm" color="black" fontFamily="monospace">
        {`Ep: ${episodeNumber}\n${usePlayback(playback, describe)}`}
      </Text>
    </Box>
  )
}
