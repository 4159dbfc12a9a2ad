import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { Box } from '@/components/Box'
import { Icon } from '@/components/Icon'
import { Text } from '@/components/Text'
import { useTranslation } from '@/texts/useTranslation'
import type { Clip } from './createClip'
import { usePlayback } from './usePlayback'

/** Below the title. The tap that it asks for goes through it. */
const TOP = 56

export function SoundHint({ clip }: { clip: Clip }) {
  const { t } = useTranslation()
  const { top } = useSafeAreaInsets()
  const isShown = usePlayback(clip, ({ isMuted, isPlaying }) => isMuted && isPlaying)
  if (!isShown) return null
  return (
    <Box position="absolute" top={top + TOP} left={0} right={0} alignItems="center" pointerEvents="none">
      <Box
        flexDirection="row"
        alignItems="center"
        gap={8}
        paddingVertical={8}
        paddingHorizontal={14}
        borderRadius={20}
        backgroundColor="rgba(60, 60, 60, 0.8)"
      >
        <Icon family="Feather" name="volume-x" size={18} />
        <Text size="sm" weight="semibold" selectable={false}>
          {t('playlist:tap_for_sound')}
        </Text>
      </Box>
    </Box>
  )
}
