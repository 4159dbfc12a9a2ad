import { EmptyState } from '@/components/EmptyState'
import { LoadingSpinner } from '@/components/LoadingSpinner'
import { useTranslation } from '@/texts/useTranslation'

/** Shown if the app takes long to load, for example because it is offline. Loading continues in the background. */
export function SlowStart() {
  const { t } = useTranslation()
  return (
    <EmptyState icon="cloud-offline-outline" message={t('errors:something_went_wrong')}>
      <LoadingSpinner />
    </EmptyState>
  )
}
