import { type Href, router } from 'expo-router'
import { isWeb } from '@/state/platformFacts'
import { useTranslation } from '@/texts/useTranslation'
import { Icon } from './Icon'
import { PressableOpacity } from './PressableOpacity'
import { useSidePadding } from './window'

/** In the header of a screen with nothing under it in its stack, such as one that a link has opened. */
export function BackupBackButton({ defaultTo }: { defaultTo: Href }) {
  const { t } = useTranslation()
  const sidePadding = useSidePadding()
  return (
    <PressableOpacity
      onPress={() => router.replace(defaultTo)}
      hitSlop={20}
      aria-label={t('back')}
      // Phones keep the distance by themselves.
      style={isWeb && { marginLeft: sidePadding - 2, marginRight: 14 }}
    >
      <Icon name="chevron-back-outline" size={22} />
    </PressableOpacity>
  )
}
