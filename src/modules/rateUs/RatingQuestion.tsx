import { Box } from '@/components/Box'
import { Button } from '@/components/Button'
import { colors } from '@/components/colors'
import { Icon } from '@/components/Icon'
import { Text } from '@/components/Text'
import { runtimeEnvVariables } from '@/state/configuration'
import { useTranslation } from '@/texts/useTranslation'

interface RatingQuestionProps {
  isEnabled: boolean
  onYes: () => void
  onNo: () => void
}

export function RatingQuestion({ isEnabled, onYes, onNo }: RatingQuestionProps) {
  const { t } = useTranslation()
  return (
    <Box alignItems="center" gap={16} paddingTop={16} marginVertical="auto">
      <Icon name={isEnabled ? 'heart' : 'thumbs-up'} size={56} color={colors.dark.accent.secondary} />
      <Text size="xl" weight="bold" textAlign="center" role="heading" paddingHorizontal={16}>
        {isEnabled
          ? t('rate-us:love_watching')
          : t('rate-us:enjoying_app_name', { appName: runtimeEnvVariables.appDisplayName })}
      </Text>
      <Box flexDirection="row" gap={12} marginTop={8} width="100%">
        <Button flex={1} text={t('ui:no')} color={colors.dark.grey.normal} onPress={onNo} />
        <Button flex={1} text={t('ui:yes')} onPress={onYes} />
      </Box>
    </Box>
  )
}
