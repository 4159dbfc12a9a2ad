import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { Box } from '@/components/Box'
import { colors } from '@/components/colors'
import { Icon } from '@/components/Icon'
import { Text } from '@/components/Text'
import { useTranslation } from '@/texts/useTranslation'
import type { Clip } from './createClip'
import { usePlayback } from './usePlayback'

/** Leaves room for the title of the screen. */
const TOP = 56

/** Asks for the tap that unmutes the clip. Taps on the hint itself reach the clip, too. */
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
        // Opaque, because it lies half on the black bar and half on the clip.
        backgroundColor={colors.dark.grey.normal}
      >
        <Icon family="Feather" name="volume-x" size={18} />
        <Text size="sm" weight="semibold" selectable={false}>
          {t('playlist:tap_for_sound')}
        </Text>
      </Box>
    </Box>
  )
}
