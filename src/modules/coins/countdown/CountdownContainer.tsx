import { useEffect, useEffectEvent, useState } from 'react'
import { Pressable } from 'react-native'
import { trackInfo } from '@/analytics/trackInfo'
import { Box } from '@/components/Box'
import { LoadingSpinner } from '@/components/LoadingSpinner'
import { Text } from '@/components/Text'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { useAppSelector } from '@/state/hooks'
import { setCountdownScreenShown } from '@/state/slices/persistedLocalDataSlice'
import { localStorage } from '@/state/storage/localStorage'
import { store } from '@/state/store'
import { useTranslation } from '@/texts/useTranslation'
import { FullBalanceText } from '../wallet/FullBalanceText'
import { CountdownTimer } from './CountdownTimer'
import { NotifyMeButton } from './NotifyMeButton'
import { type LockedEpisode, startCountdownTimer } from './startCountdownTimer'
import { useCountdownTitle } from './useCountdownTitle'

interface CountdownContainerProps {
  episode: LockedEpisode
  /** True while the episode is being unlocked, after the countdown has finished. */
  isUnlocking: boolean
  onTimeDone: () => void
  shouldShowNotifyMe: boolean
  handleNotifyMeClick: () => void
}

const SECOND_MS = 1000
const MINUTE_MS = 60 * SECOND_MS

/**
 * Shows when a locked episode unlocks for free, for viewers who wait instead of paying. The service decides how long
 * they have to wait.
 */
export function CountdownContainer({
  episode,
  isUnlocking,
  onTimeDone,
  shouldShowNotifyMe,
  handleNotifyMeClick,
}: CountdownContainerProps) {
  const { t } = useTranslation()
  const isValidDeviceTime = useAppSelector((state) => state.session.isValidDeviceTime)
  const storedEnd = useAppSelector((state) => state.seriesProgress[episode.seriesId]?.countdownExpiresAt)
  /** Undefined until the countdown has started. Null if it could not be started. */
  const [endTime, setEndTime] = useState<Date | null>()
  if (endTime === undefined && storedEnd) setEndTime(new Date(storedEnd))

  const [isStartedByDeveloper, setIsStartedByDeveloper] = useState(false)
  const [developerSeconds] = useState(() => localStorage.get('countdownDevOverrideSeconds') ?? 0)
  const countdownContainerProps = { ...episode, isUnlocking, shouldShowNotifyMe }
  const { payload } = useSafeABTest('testWaitTimerMetadata')
  const title = useCountdownTitle({ endTime, defaultTitleKey: 'playlist:next_free_episodes_v2_interval' })

  async function start(waitInMs: number, isDevOverride: boolean) {
    const clientExpectedEndTime = new Date(Date.now() + waitInMs)
    const start = { countdownContainerProps, clientExpectedEndTime, isDevOverride }
    setEndTime(await startCountdownTimer(start).catch(() => null))
  }

  useEffect(() => void store.dispatch(setCountdownScreenShown()), [])

  const startUnlessRunning = useEffectEvent(() => {
    if (!isValidDeviceTime) trackInfo('countdown-timer-invalid_device_time', countdownContainerProps)
    else if (episode.seriesId <= 0)
      trackInfo('countdown-timer-rendered-with-invalid-series-id', countdownContainerProps)
    else if (!endTime) void start((payload?.waitTimeInMinutes ?? 0) * MINUTE_MS, false)
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: starts again once the device clock is right
  useEffect(() => startUnlessRunning(), [isValidDeviceTime, episode.seriesId])

  function renderMiddle() {
    if (isUnlocking || isStartedByDeveloper) return <LoadingSpinner />
    if (endTime === null) {
      return (
        <>
          <Text textAlign="center">{t('errors:something_went_wrong')}</Text>
          <Text textAlign="center">{t('errors:please_try_again_later')}</Text>
        </>
      )
    }
    if (!isValidDeviceTime) return <Text textAlign="center">{t('playlist:invalid_device_time')}</Text>
    if (!endTime) return <LoadingSpinner />
    return (
      <CountdownTimer
        intervalMs={SECOND_MS}
        timerEndTime={endTime}
        onTimerDone={() => {
          trackInfo('countdown-timer-done', countdownContainerProps)
          onTimeDone()
        }}
      />
    )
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
            await start(developerSeconds * SECOND_MS, true)
            setIsStartedByDeveloper(false)
          }}
        >
          <Text size="xxs">Hold for Dev Override</Text>
        </Pressable>
      )}
    </Box>
  )
}
