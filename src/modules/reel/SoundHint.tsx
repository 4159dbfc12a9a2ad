import { Box } from '@/components/Box'
import { colors } from '@/components/colors'
import { Icon } from '@/components/Icon'
import { Text } from '@/components/Text'
import { useTranslation } from '@/texts/useTranslation'
import type { Clip } from './createClip'
import { usePlayback } from './usePlayback'

/** Asks the viewer to tap the clip, because browsers mute it until then. Taps on the hint reach the clip below it. */
export function SoundHint({ clip }: { clip: Clip }) {
  const { t } = useTranslation()
  const isShown = usePlayback(clip, ({ isMuted, isPlaying }) => isMuted && isPlaying)
  if (!isShown) return null
  return (
    // Clips often begin with their title in the upper quarter, or at the bottom in landscape. The margin leaves room for
    // the spinner in the centre.
    <Box
      position="absolute"
      bottom="50%"
      left={0}
      right={0}
      marginBottom={32}
      alignItems="center"
      pointerEvents="none"
    >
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
