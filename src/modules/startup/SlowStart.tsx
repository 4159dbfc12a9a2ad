import { EmptyState } from '@/components/EmptyState'
import { LoadingSpinner } from '@/components/LoadingSpinner'
import { useTranslation } from '@/texts/useTranslation'

/** Nobody has told yet who the viewer is. The app goes on asking by itself. */
export function SlowStart() {
  const { t } = useTranslation()
  return (
    <EmptyState icon="cloud-offline-outline" message={t('errors:something_went_wrong')}>
      <LoadingSpinner />
    </EmptyState>
  )
}
