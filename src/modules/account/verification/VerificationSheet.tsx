import { BottomSheet } from '@/components/BottomSheet'
import { Box } from '@/components/Box'
import { Button } from '@/components/Button'
import { colors } from '@/components/colors'
import { Text } from '@/components/Text'
import { EnvelopeGlyph } from './EnvelopeGlyph'

interface VerificationSheetProps {
  mark: 'check' | 'lines'
  title: string
  description: string
  /** The button is left out if this is undefined. */
  buttonText?: string
  hidden?: boolean
  onPress: () => void
  afterClose: () => void
}

export const VerificationSheet = ({
  mark,
  title,
  description,
  buttonText,
  onPress,
  ...sheet
}: VerificationSheetProps) => (
  <BottomSheet {...sheet}>
    <Box alignItems="center" gap={16} paddingTop={24} marginVertical="auto">
      <EnvelopeGlyph mark={mark} />
      <Text size="3xl" weight="bold" textAlign="center" role="heading">
        {title}
      </Text>
      <Text textAlign="center" color={colors.dark.textAlt.secondary}>
        {description}
      </Text>
      {buttonText && <Button text={buttonText} width="100%" onPress={onPress} />}
    </Box>
  </BottomSheet>
)
