import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { Box } from '@/components/Box'
import { colors } from '@/components/colors'
import { Icon } from '@/components/Icon'
import { Text } from '@/components/Text'
import { useTranslation } from '@/texts/useTranslation'
import type { Clip } from './createClip'
import { usePlayback } from './usePlayback'

/** Keeps the hint below the title of the screen. */
const TOP = 56

/** Asks the viewer to tap the clip, because browsers mute it until then. Taps on the hint reach the clip below it. */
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
        // Opaque, so that the text is readable where the hint overlaps the clip.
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
