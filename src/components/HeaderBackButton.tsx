import { router } from 'expo-router'
import { useTranslation } from '@/texts/useTranslation'
import { Icon } from './Icon'
import { PressableOpacity } from './PressableOpacity'

/** For browsers: phones draw their own way back, in the viewer's language. */
export function HeaderBackButton({ canGoBack }: { canGoBack?: boolean }) {
  const { t } = useTranslation()
  if (!canGoBack) return null
  return (
    <PressableOpacity onPress={router.back} aria-label={t('back')} style={{ marginHorizontal: 14 }}>
      <Icon name="chevron-back" />
    </PressableOpacity>
  )
}
