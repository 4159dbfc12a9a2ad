import { router } from 'expo-router'
import { View } from 'react-native'
import { useTranslation } from '@/texts/useTranslation'
import { Icon } from './Icon'
import { PressableOpacity } from './PressableOpacity'
import { useSidePadding } from './window'

/** What the header leaves free between this and the title. */
const GAP = 4

/** For browsers: phones draw their own way back, in the viewer's language. In wide windows it stands above the page. */
export function HeaderBackButton({ canGoBack }: { canGoBack?: boolean }) {
  const { t } = useTranslation()
  const sidePadding = useSidePadding()
  if (!canGoBack) return <View style={{ width: sidePadding - GAP }} />
  return (
    <PressableOpacity
      onPress={router.back}
      aria-label={t('back')}
      style={{ marginLeft: sidePadding - 2, marginRight: 14 }}
    >
      <Icon name="chevron-back" />
    </PressableOpacity>
  )
}
