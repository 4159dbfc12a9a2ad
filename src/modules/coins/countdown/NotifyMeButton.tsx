import { router } from 'expo-router'
import { Box } from '@/components/Box'
import { Icon } from '@/components/Icon'
import { PressableOpacity } from '@/components/PressableOpacity'
import { Text } from '@/components/Text'
import { useAppSelector } from '@/state/hooks'
import { selectNotificationPermissinStatus } from '@/state/slices/persistedLocalDataSlice'
import { useTranslation } from '@/texts/useTranslation'

/** Opens the guide to enabling notifications. Hidden if they are already enabled. */
export function NotifyMeButton({ onClick }: { onClick?: () => void }) {
  const { t } = useTranslation()
  if (useAppSelector(selectNotificationPermissinStatus)) return null

  return (
    <PressableOpacity
      style={{ alignSelf: 'center' }}
      onPress={() => {
        onClick?.()
        router.push('/enable-notifications-guide')
      }}
    >
      <Box flexDirection="row" alignItems="center" gap={6}>
        <Icon name="notifications-outline" size={25} />
        <Text weight="semibold">{t('ui:notify_me')}</Text>
      </Box>
    </PressableOpacity>
  )
}
