import { useEffect, useEffectEvent, useState } from 'react'
import { Pressable } from 'react-native'
import { trackInfo } from '@/analytics/trackInfo'
import { Box } from '@/components/Box'
import { LoadingSpinner } from '@/components/LoadingSpinner'
import { Text } from '@/components/Text'
import { useAppSelector } from '@/state/hooks'
import { setCountdownScreenShown } from '@/state/slices/persistedLocalDataSlice'
import { localStorage } from '@/state/storage/localStorage'
import { store } from '@/state/store'
import { useTranslation } from '@/texts/useTranslation'
import { FullBalanceText } from '../wallet/FullBalanceText'
import { CountdownTimer } from './CountdownTimer'
import { NotifyMeButton } from './NotifyMeButton'
import type { LockedEpisode } from './startCountdownTimer'
import { useCountdownStart } from './useCountdownStart'
import { useCountdownTitle } from './useCountdownTitle'

interface CountdownContainerProps {
  episode: LockedEpisode
  /** False while the sheet closes. The next episode must not start its countdown yet. */
  isOffered: boolean
  /** True after the countdown, until the episode is unlocked. */
  isUnlocking: boolean
  shouldShowNotifyMe: boolean
  handleNotifyMeClick: () => void
}

/**
 * Shows when a locked episode unlocks for free, for viewers who wait instead of paying. The service decides how long
 * they have to wait.
 */
export function CountdownContainer({
  episode,
  isOffered,
  isUnlocking,
  shouldShowNotifyMe,
  handleNotifyMeClick,
}: CountdownContainerProps) {
  const { t } = useTranslation()
  const isValidDeviceTime = useAppSelector((state) => state.session.isValidDeviceTime)
  const storedEnd = useAppSelector((state) => state.seriesProgress[episode.seriesId]?.countdownExpiresAt)
  const endTime = storedEnd ? new Date(storedEnd) : undefined
  const title = useCountdownTitle({ endTime, defaultTitleKey: 'playlist:next_free_episodes_v2_interval' })
  const countdownContainerProps = { ...episode, isUnlocking, shouldShowNotifyMe }
  const { hasFailed, startByDeveloper } = useCountdownStart(isOffered && !endTime, countdownContainerProps)
  const [isStartedByDeveloper, setIsStartedByDeveloper] = useState(false)
  const [developerSeconds] = useState(() => localStorage.get('countdownDevOverrideSeconds') ?? 0)

  useEffect(() => void store.dispatch(setCountdownScreenShown()), [])

  const trackDone = useEffectEvent(() => trackInfo('countdown-timer-done', countdownContainerProps))
  useEffect(() => {
    if (isUnlocking) trackDone()
  }, [isUnlocking])

  function renderMiddle() {
    if (isUnlocking || isStartedByDeveloper) return <LoadingSpinner />
    if (!endTime && hasFailed) {
      return (
        <>
          <Text textAlign="center">{t('errors:something_went_wrong')}</Text>
          <Text textAlign="center">{t('errors:please_try_again_later')}</Text>
        </>
      )
    }
    if (!isValidDeviceTime) return <Text textAlign="center">{t('playlist:invalid_device_time')}</Text>
    if (!endTime) return <LoadingSpinner />
    return <CountdownTimer endTime={endTime} />
  }

  return (
    <Box alignItems="center" gap={4}>
      {title && (
        <Text role="heading" size="lg" weight="semibold" textAlign="center">
          {title}
        </Text>
      )}
      <Box minHeight={60} justifyContent="center">
        {renderMiddle()}
      </Box>
      {shouldShowNotifyMe ? <NotifyMeButton onClick={handleNotifyMeClick} /> : <FullBalanceText />}
      {developerSeconds !== 0 && (
        <Pressable
          style={{ position: 'absolute', top: 0, right: 0 }}
          onLongPress={async () => {
            setIsStartedByDeveloper(true)
            await startByDeveloper(developerSeconds)
            setIsStartedByDeveloper(false)
          }}
        >
          <Text size="xxs">Hold for Dev Override</Text>
        </Pressable>
      )}
    </Box>
  )
}
