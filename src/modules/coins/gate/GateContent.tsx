import { useEffect } from 'react'
import { useWindowDimensions } from 'react-native'
import { trackInfo } from '@/analytics/trackInfo'
import { Box } from '@/components/Box'
import { Button } from '@/components/Button'
import { colors } from '@/components/colors'
import { Icon } from '@/components/Icon'
import { Text } from '@/components/Text'
import { useIsLandscape } from '@/components/window'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { announce } from '@/platform/device/screenReader'
import { hasNotificationSettings } from '@/platform/pushes/notificationPermission'
import { useAppSelector } from '@/state/hooks'
import { selectNotificationPermissinStatus } from '@/state/slices/persistedLocalDataSlice'
import { useTranslation } from '@/texts/useTranslation'
import { CountdownContainer } from '../countdown/CountdownContainer'
import { NotifyMeButton } from '../countdown/NotifyMeButton'
import { useIsUserInEpisodePricing } from '../wallet/episodePricing'
import { FullBalanceText } from '../wallet/FullBalanceText'
import { AutoUnlockRadio } from './AutoUnlockRadio'
import type { useEpisodeGate } from './useEpisodeGate'

/**
 * Content of the unlock sheet: the price or a countdown, the balance, the unlock button and the auto-unlock checkbox.
 */
export function GateContent({ gate }: { gate: ReturnType<typeof useEpisodeGate> }) {
  const { t } = useTranslation()
  const { cost, lockedEpisode } = gate
  const hasCountdown = useSafeABTest('testWaitTimer').payload?.showCountdown ?? false
  const hasShimmer = useSafeABTest('testShimmerAnimationOnCountdownbutton').isVariant
  const isInEpisodePricing = useIsUserInEpisodePricing()
  const { width } = useWindowDimensions()
  const isLandscape = useIsLandscape()
  const canNotify = useCanNotify() && !isLandscape

  const price = t('ui:coins_amount', { amount: cost })
  const buttonText = t(hasCountdown ? 'playlist:skip_the_wait' : 'playlist:unlock_now')
  const name = t('profile:episode_number', { episodeNumber: lockedEpisode.episodeNumber })
  const announcement = `${name}, ${t('playlist:locked')}. ${buttonText}`
  // Don't announce the locked episode during the closing animation, because the viewer already sees another episode.
  useEffect(() => {
    if (gate.isShown) announce(announcement)
  }, [gate.isShown, announcement])

  const handleNotifyMeClick = () => trackInfo('notify_me_button_clicked', lockedEpisode)
  return (
    <Box gap={16}>
      {hasCountdown ? (
        <CountdownContainer
          episode={lockedEpisode}
          isOffered={gate.isLocked}
          isUnlocking={gate.isFree}
          shouldShowNotifyMe={canNotify}
          handleNotifyMeClick={handleNotifyMeClick}
        />
      ) : (
        <Box alignItems="center" gap={4}>
          {!isInEpisodePricing && (
            <Text role="heading" size="lg" color={colors.dark.grey.light}>
              {`${t('playlist:price')} • `}
              <Text size="lg" weight="semibold">
                {price}
              </Text>
            </Text>
          )}
          {canNotify ? <NotifyMeButton onClick={handleNotifyMeClick} /> : <FullBalanceText />}
        </Box>
      )}
      <Button
        text={buttonText}
        secondaryText={hasCountdown && !isInEpisodePricing ? `(${price})` : undefined}
        icon={<Icon name="lock-closed" size={25} color={colors.dark.white} />}
        alignItems="center"
        // The German and Russian button texts are too long for small phones at the normal size.
        textSize={(isLandscape ? width / 2 : width) < 375 ? 'sm' : 'md'}
        disabled={gate.isFree}
        isLoading={gate.isPaying}
        onPress={gate.pressUnlock}
        enableShimmer={hasShimmer}
        shimmerDuration={1500}
        shimmerDelay={2500}
        shimmerRotation="-30deg"
        // The shimmer is taller than the button, because it is rotated.
        shimmerGradientStyle={{ width: '100%', height: '350%', top: -50 }}
      />
      {hasCountdown && canNotify && (
        <Box alignItems="center">
          <FullBalanceText />
        </Box>
      )}
      <AutoUnlockRadio
        isChecked={gate.isAutoUnlockChosen}
        disabled={gate.isPaying || gate.isFree}
        onToggle={gate.toggleAutoUnlock}
      />
    </Box>
  )
}

function useCanNotify() {
  const isOffered = useSafeABTest('testNotifyMeOnCountdown').payload?.showNotifyMe ?? false
  const isGranted = useAppSelector(selectNotificationPermissinStatus)
  return isOffered && !isGranted && hasNotificationSettings()
}
