import { Box } from '@/components/Box'
import { Button } from '@/components/Button'
import { Icon } from '@/components/Icon'
import { Text } from '@/components/Text'
import { useTranslation } from '@/texts/useTranslation'

interface HomeFailureProps {
  isRetrying: boolean
  onRetry: () => void
}

export function HomeFailure({ isRetrying, onRetry }: HomeFailureProps) {
  const { t } = useTranslation()
  const advice = t('errors:please_try_again_later')
  return (
    <Box flex={1} alignItems="center" justifyContent="center" gap={8} padding={32}>
      <Text role="alert" size="lg" weight="bold" textAlign="center">
        {t('errors:something_went_wrong')}
      </Text>
      <Text textAlign="center" marginBottom={16}>
        {advice}
      </Text>
      <Button icon={<Icon name="refresh" />} label={advice} isLoading={isRetrying} onPress={onRetry} />
    </Box>
  )
}
