import { useEffect, useState } from 'react'
import { trackInfo } from '@/analytics/trackInfo'
import { BottomSheet } from '@/components/BottomSheet'
import { Box } from '@/components/Box'
import { Button } from '@/components/Button'
import { closeScreen } from '@/components/closeScreen'
import { Text } from '@/components/Text'
import { useIsLandscape } from '@/components/window'
import { hasNotificationSettings, openNotificationSettings } from '@/platform/pushes/notificationPermission'
import { useTranslation } from '@/texts/useTranslation'
import { GuidePicture } from './GuidePicture'
import { readPushPermission, usePushPermission } from './usePushPermission'

/** Explains how to allow notifications in the system settings. Closes itself as soon as they are allowed. */
export function EnableNotificationsGuide() {
  const { t } = useTranslation()
  const isPushAllowed = usePushPermission()
  const isLandscape = useIsLandscape()
  const [isOffered, setIsOffered] = useState(hasNotificationSettings)
  useEffect(() => {
    if (isPushAllowed) closeScreen()
  }, [isPushAllowed])

  async function openSettings() {
    trackInfo('notify_me-enable_notifications_guide_clicked')
    await openNotificationSettings()
    await readPushPermission()
    setIsOffered(hasNotificationSettings())
  }

  return (
    <BottomSheet afterClose={closeScreen}>
      <Box alignItems="center" gap={16} paddingTop={24} marginVertical="auto">
        {!isLandscape && (
          <Text size="xl" weight="bold" textAlign="center" role="heading">
            {t('profile:stay_ahead')}
          </Text>
        )}
        <GuidePicture />
        <Box alignSelf="stretch" gap={4}>
          <Text>{t('profile:enable_notif_1')}</Text>
          <Text>{t('profile:enable_notif_2')}</Text>
        </Box>
        {isOffered && <Button text={t('profile:get_notified')} width="100%" onPress={openSettings} />}
      </Box>
    </BottomSheet>
  )
}
