import { Text } from '@/components/Text'
import { formatMillisecondsToTimeString } from '@/texts/formatMillisecondsToTimeString'
import { type Playback, type PlaybackInfo, usePlayback } from '../playback'

const toStamp = ({ positionMillis, durationMillis }: PlaybackInfo) =>
  [positionMillis, durationMillis].map((ms) => formatMillisecondsToTimeString({ ms })).join(' / ')

export function ProgressStamp({ playback }: { playback: Playback }) {
  return (
    <Text size="sm" fontVariant={['tabular-nums']} selectable={false}>
      {usePlayback(playback, toStamp)}
    </Text>
  )
}
