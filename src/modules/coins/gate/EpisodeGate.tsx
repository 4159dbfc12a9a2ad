import { BottomSheet } from '@/components/BottomSheet'
import { GateContent } from './GateContent'
import { type EpisodeGateProps, useEpisodeGate } from './useEpisodeGate'
import { useUnlockAhead } from './useUnlockAhead'

/** What a viewer meets at a locked episode. The player stays in view and in use behind it. */
export function EpisodeGate({ nextEpisode, ...props }: EpisodeGateProps) {
  const gate = useEpisodeGate(props)
  useUnlockAhead({ ...props, nextEpisode, coinsBalance: gate.coinsBalance })

  return (
    <BottomSheet
      hidden={!gate.isShown}
      afterOpen={gate.onSheetOpened}
      noBackdrop
      disableGesture
      shouldNotGoBack
    >
      <GateContent gate={gate} />
    </BottomSheet>
  )
}
