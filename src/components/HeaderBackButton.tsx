import { router } from 'expo-router'
import { View } from 'react-native'
import { useTranslation } from '@/texts/useTranslation'
import { Icon } from './Icon'
import { PressableOpacity } from './PressableOpacity'
import { useSidePadding } from './window'

/** Space that the header itself leaves between this button and the title. */
const HEADER_GAP = 4

/** The back button in browsers, aligned with the page's content. Phones draw a native back button instead. */
export function HeaderBackButton({ canGoBack }: { canGoBack?: boolean }) {
  const { t } = useTranslation()
  const sidePadding = useSidePadding()
  if (!canGoBack) return <View style={{ width: sidePadding - HEADER_GAP }} />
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
