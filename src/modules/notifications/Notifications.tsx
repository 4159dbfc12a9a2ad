import { router } from 'expo-router'
import { Box } from '@/components/Box'
import { BoxStack } from '@/components/BoxStack'
import { colors } from '@/components/colors'
import { SwitchRow } from '@/components/SwitchRow'
import { Text } from '@/components/Text'
import { openNotificationSettings } from '@/platform/pushes/notificationPermission'
import { useAppSelector, useUser } from '@/state/hooks'
import { useTranslation } from '@/texts/useTranslation'
import { useSubscribeToMarketingEmailsMutation } from './marketingEmails'
import { usePushPermission } from './usePushPermission'

export function Notifications() {
  const { t } = useTranslation()
  const { hasProviderIdentity } = useUser()
  const isPushAllowed = usePushPermission()
  const isSubscribed = useAppSelector((state) => state.persistedLocalData.subscribedToMarketingEmails)
  const subscribe = useSubscribeToMarketingEmailsMutation()

  // The app can't change the permission itself. It opens the system settings, or a guide to them.
  const changePush = () =>
    isPushAllowed ? void openNotificationSettings() : router.push('/enable-notifications-guide')

  return (
    <BoxStack space="lg">
      <SwitchRow
        icon="smartphone"
        label={t('profile:push_notifications')}
        isOn={isPushAllowed}
        onChange={changePush}
      />
      {hasProviderIdentity && (
        <Box gap={8}>
          <SwitchRow
            icon="mail"
            label={t('profile:email_notifications')}
            isOn={isSubscribed}
            onChange={(isOn) => subscribe({ body: { subscribe: isOn } })}
          />
          <Text size="sm" color={colors.dark.textAlt.secondary}>
            {t('profile:receive_marketing_email')}
          </Text>
        </Box>
      )}
    </BoxStack>
  )
}
