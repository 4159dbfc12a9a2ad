import Svg, { Circle, Path } from 'react-native-svg'
import { Box } from '@/components/Box'
import { colors } from '@/components/colors'
import { PressableOpacity } from '@/components/PressableOpacity'
import { Text } from '@/components/Text'
import { useTranslation } from '@/texts/useTranslation'

interface AutoUnlockRadioProps {
  isChecked: boolean
  disabled: boolean
  onToggle: () => void
}

export function AutoUnlockRadio({ isChecked, disabled, onToggle }: AutoUnlockRadioProps) {
  const { t } = useTranslation()
  return (
    <PressableOpacity
      role="checkbox"
      aria-checked={isChecked}
      disabled={disabled}
      onPress={onToggle}
      style={{ alignSelf: 'center' }}
    >
      <Box flexDirection="row" alignItems="center" gap={8}>
        <Svg width={20} height={19.2} viewBox="0 0 25 24" fill="none" style={{ flexShrink: 0 }} aria-hidden>
          {isChecked ? (
            <>
              <Circle cx={12.5} cy={12} r={12} fill={colors.dark.accent.secondary} />
              <Path
                d="m7 12.4 3.9 3.9 7.3-8"
                stroke="white"
                strokeWidth={2.4}
                strokeLinecap="round"
                strokeLinejoin="round"
              />
            </>
          ) : (
            <Circle cx={12.5} cy={12} r={11.25} stroke={colors.dark.grey.light} strokeWidth={1.5} />
          )}
        </Svg>
        <Text size="sm" flexShrink={1}>
          {t('playlist:auto_unlock_next_episode')}
        </Text>
      </Box>
    </PressableOpacity>
  )
}
