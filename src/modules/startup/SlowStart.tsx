import { EmptyState } from '@/components/EmptyState'
import { LoadingSpinner } from '@/components/LoadingSpinner'
import { useTranslation } from '@/texts/useTranslation'

/** Shown if the app can't load its viewer for a while, as without a connection. The app keeps retrying. */
export function SlowStart() {
  const { t } = useTranslation()
  return (
    <EmptyState icon="cloud-offline-outline" message={t('errors:something_went_wrong')}>
      <LoadingSpinner />
    </EmptyState>
  )
}
