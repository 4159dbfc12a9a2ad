import { Box } from '@/components/Box'
import { Text } from '@/components/Text'
import { type Playback, type PlaybackInfo, usePlayback } from '@/modules/reel'
import { getMovieDuration, getMovieStart } from '../movie/timeline'
import type { Movie } from '../movie/useMovie'

const toClock = (ms: number) =>
  [Math.floor(ms / 60_000), Math.floor(ms / 1000) % 60].map((part) => String(part).padStart(2, '0')).join(':')

interface VideoDebugBoxProps {
  playback: Playback
  episodeNumber: number
  movie?: Movie
}

/** Shows playback positions to testers, who enable this box in the developer menu. */
export function VideoDebugBox({ playback, episodeNumber, movie }: VideoDebugBoxProps) {
  const describe = ({ positionMillis, durationMillis }: PlaybackInfo) => {
    const lines = [
      `Ep: ${episodeNumber}`,
      `in-ep pos: ${toClock(positionMillis)}`,
      `ep-durati: ${toClock(durationMillis)}`,
    ]
    if (movie) {
      const movieStart = getMovieStart(movie.timeline, episodeNumber)
      lines.push(`in-mv pos: ${toClock(movieStart + positionMillis)}`)
      lines.push(`movie dur: ${toClock(getMovieDuration(movie.timeline))}`)
    }
    return lines.join('\n')
  }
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
        {usePlayback(playback, describe)}
      </Text>
    </Box>
  )
}
