import { memo, type ReactNode, useEffect, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { createVideoPlayer, VideoView } from '@/platform/video'
import type { VideoPlayer } from '@/platform/video.types'
import type { Slot } from '../slots'

export type SlotContent = Slot & { player: VideoPlayer }

interface PlayerSlotProps extends Slot {
  isPictureInPictureEnabled: boolean
  renderPage: (content: SlotContent) => ReactNode
}

/** One of the three players. It lives as long as the screen, and its pages come and go. */
export const PlayerSlot = memo(function PlayerSlot({
  isPictureInPictureEnabled,
  renderPage,
  ...slot
}: PlayerSlotProps) {
  const [player] = useState(createVideoPlayer)
  useEffect(() => () => player.release(), [player])

  return (
    <View style={styles.page}>
      <VideoView
        player={player}
        style={StyleSheet.absoluteFill}
        isPictureInPictureEnabled={isPictureInPictureEnabled && slot.isCurrent}
      />
      {renderPage({ ...slot, player })}
    </View>
  )
})

const styles = StyleSheet.create({
  page: { flex: 1, overflow: 'hidden', backgroundColor: 'black' },
})
