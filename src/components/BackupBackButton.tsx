import { type Href, router } from 'expo-router'
import { isWeb } from '@/state/platformFacts'
import { useTranslation } from '@/texts/useTranslation'
import { Icon } from './Icon'
import { PressableOpacity } from './PressableOpacity'
import { useSidePadding } from './window'

/** A back button for screens without a previous screen, for example after a link has opened them. Opens `defaultTo`. */
export function BackupBackButton({ defaultTo }: { defaultTo: Href }) {
  const { t } = useTranslation()
  const sidePadding = useSidePadding()
  return (
    <PressableOpacity
      onPress={() => router.replace(defaultTo)}
      hitSlop={20}
      aria-label={t('back')}
      // On phones the header itself adds this margin.
      style={isWeb && { marginLeft: sidePadding - 2, marginRight: 14 }}
    >
      <Icon name="chevron-back-outline" size={22} />
    </PressableOpacity>
  )
}
