import { type Href, router } from 'expo-router'
import { useSession } from '@/state/hooks'
import { useTranslation } from '@/texts/useTranslation'
import { Icon } from './Icon'
import { PressableOpacity } from './PressableOpacity'

/** A way back from a screen that a link has opened, with nothing under it in its stack. */
export function BackupBackButton({
  defaultTo,
  marginVertical,
}: {
  defaultTo: Href
  marginVertical?: number
}) {
  const { t } = useTranslation()
  const { navigationHistory } = useSession()
  const paths = navigationHistory.map(({ pathname }) => pathname)
  // The only screen of this run, and a nested one.
  const opened = paths.length === 1 ? paths[0] : undefined
  const isNested = opened !== undefined && opened.split('/').length > 2
  if (!isNested && !paths.some((path) => path.includes('claim-reward'))) return null

  const goBack = () =>
    isNested ? router.replace(opened.slice(0, opened.lastIndexOf('/')) as Href) : router.navigate(defaultTo)
  return (
    <PressableOpacity
      onPress={goBack}
      hitSlop={20}
      aria-label={t('back')}
      style={{ alignSelf: 'flex-start', marginVertical }}
    >
      <Icon name="chevron-back-outline" size={22} />
    </PressableOpacity>
  )
}
