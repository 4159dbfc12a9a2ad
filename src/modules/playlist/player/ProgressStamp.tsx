import { Text } from '@/components/Text'
import { type Playback, type PlaybackInfo, usePlayback } from '@/modules/reel'
import { formatMillisecondsToTimeString } from '@/texts/formatMillisecondsToTimeString'

function format({ positionMillis, durationMillis }: PlaybackInfo, includeHour: boolean) {
  const position = formatMillisecondsToTimeString({ ms: positionMillis })
  if (durationMillis === 0) return position
  return `${position} / ${formatMillisecondsToTimeString({ ms: durationMillis, includeHour })}`
}

export const toStamp = (info: PlaybackInfo) => format(info, false)
const toMovieStamp = (info: PlaybackInfo) => format(info, true)

export function ProgressStamp({ playback, isMovieMode }: { playback: Playback; isMovieMode: boolean }) {
  return (
    <Text size="sm" fontVariant={['tabular-nums']} selectable={false}>
      {usePlayback(playback, isMovieMode ? toMovieStamp : toStamp)}
    </Text>
  )
}
