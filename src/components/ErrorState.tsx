import { useTranslation } from '@/texts/useTranslation'
import { Button } from './Button'
import { colors } from './colors'
import { EmptyState } from './EmptyState'
import { Icon } from './Icon'

type ErrorStateProps = { message?: string; isRetrying?: boolean; onRetry?: () => void }

/** An error message, with a button to try again if `onRetry` is given. */
export function ErrorState({ message, isRetrying, onRetry }: ErrorStateProps) {
  const { t } = useTranslation()
  return (
    <EmptyState icon="cloud-offline-outline" message={message ?? t('errors:something_went_wrong')}>
      {onRetry && (
        <Button
          icon={<Icon name="refresh" size={22} />}
          label={t('errors:try_again')}
          isLoading={isRetrying}
          color={colors.dark.grey.normal}
          borderRadius={23}
          onPress={onRetry}
        />
      )}
    </EmptyState>
  )
}
