import { Text } from '@/components/Text'
import { type Playback, type PlaybackInfo, usePlayback } from '@/modules/reel'
import { formatMillisecondsToTimeString } from '@/texts/formatMillisecondsToTimeString'

export const toStamp = ({ positionMillis, durationMillis }: PlaybackInfo) =>
  [positionMillis, durationMillis].map((ms) => formatMillisecondsToTimeString({ ms })).join(' / ')

export function ProgressStamp({ playback }: { playback: Playback }) {
  return (
    <Text size="sm" fontVariant={['tabular-nums']} selectable={false}>
      {usePlayback(playback, toStamp)}
    </Text>
  )
}
