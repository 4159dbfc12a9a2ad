import { router } from 'expo-router'
import { useEffect } from 'react'
import { ScrollView, StyleSheet, useWindowDimensions } from 'react-native'
import { trackInfo } from '@/analytics/trackInfo'
import { Box } from '@/components/Box'
import { Button } from '@/components/Button'
import { colors } from '@/components/colors'
import { ModalWrapper } from '@/components/ModalWrapper'
import { openOutside } from '@/components/openOutside'
import { Text } from '@/components/Text'
import { useSidePadding } from '@/components/window'
import { SCREEN_PADDING } from '@/state/appConstants'
import { useUser } from '@/state/hooks'
import { useTranslation } from '@/texts/useTranslation'
import { PhoneHeart } from '../art/PhoneHeart'
import { createBookingLink, useUserCallsUrl } from './bookingLink'
import { useUpdatesUserCallsConfig } from './useUpdatesUserCallsConfig'

/** Invites the viewer to a short call with the team. */
export function UserCallPage() {
  const { t } = useTranslation()
  const { width } = useWindowDimensions()
  const sidePadding = useSidePadding()
  const { userId, email } = useUser()
  const { config, context } = useUpdatesUserCallsConfig()
  const address = useUserCallsUrl()

  useEffect(() => trackInfo('user_call_page_viewed'), [])

  function close() {
    trackInfo('user_call_close-click')
    if (router.canGoBack()) router.back()
  }
  function schedule() {
    // This app has no subscriptions, so use the campaign for viewers without a subscription.
    const campaign = context?.unsubscribed ?? 'no_campaign'
    openOutside(createBookingLink(address, { userId, email, campaign }))
    trackInfo('user_call_schedule-click')
    close()
  }
  function decline() {
    trackInfo('user_call_decline-click')
    close()
  }

  return (
    <ModalWrapper onClose={close} paddingHorizontal={0} backgroundColor={colors.dark.black}>
      <ScrollView contentContainerStyle={styles.content}>
        <Box alignItems="center">
          <PhoneHeart width={Math.min(width, 480)} />
        </Box>
        <Box gap={12} paddingVertical={SCREEN_PADDING} paddingHorizontal={sidePadding}>
          <Text size="lg" weight="bold" textAlign="center" role="heading">
            {config?.popupHeadline}
          </Text>
          <Text size="sm" textAlign="center">
            {config?.popupDescription}
          </Text>
        </Box>
        <Box gap={8} paddingVertical={SCREEN_PADDING} paddingHorizontal={sidePadding}>
          <Button text={t('rewards:schedule_call')} onPress={schedule} />
          <Button text={t('rewards:no_thanks')} color={colors.dark.black} onPress={decline} />
        </Box>
      </ScrollView>
    </ModalWrapper>
  )
}

const styles = StyleSheet.create({ content: { flexGrow: 1, justifyContent: 'center' } })
