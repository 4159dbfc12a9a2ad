import { useEffect, useMemo } from 'react'
import { AppState } from 'react-native'
import { useReturnToForeground } from '@/components/useReturnToForeground'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { activityBridge } from '@/platform/liveActivity/liveActivity'
import { useAppSelector } from '@/state/hooks'
import { activityControllerModule as controller } from './activityControllerModule'
import { findLatestCountdown } from './activityParams'

type Story = ReturnType<typeof findLatestCountdown>

async function updateActivity(isWanted: boolean, story: Story) {
  await controller.initialize()
  if (!isWanted) return controller.stopAll()
  const shown = controller.activeActivity?.data.series
  if (!story) return shown && controller.stopBySeriesSlug(shown.seriesId)

  const expiresAt = Date.parse(story.countdownExpiresAt ?? '')
  if (!(expiresAt > Date.now())) return
  const isShown =
    // Don't compare the slug if the stored progress has none.
    (!story.seriesSlug || shown?.seriesId === story.seriesSlug) &&
    shown?.nextReleaseTs === expiresAt &&
    shown.currentEpisodeId === story.currentEpisodeId
  if (!isShown) await controller.runSeriesActivity(story.seriesId)
}

let lastUpdate: Promise<unknown> = Promise.resolve()
let newestUpdate: (() => Promise<unknown>) | undefined

/**
 * Updates wait for each other, because two at the same time could start an activity each. Then only the newest one runs:
 * the others would start activities for episodes that the viewer has already left.
 */
function followCountdown(isWanted: boolean, story: Story) {
  const update = async () => update === newestUpdate && updateActivity(isWanted, story)
  newestUpdate = update
  lastUpdate = lastUpdate.then(update, update)
}

/** Shows a series' countdown to its next free episode on the iPhone's lock screen, as a Live Activity. */
export const CountdownTimerActivity = () => activityBridge && <CountdownFollower />

function CountdownFollower() {
  const progress = useAppSelector((state) => state.seriesProgress)
  const { isVariant: hasCountdown } = useSafeABTest('testWaitTimer')
  const { isVariant: hasWidget } = useSafeABTest('testCountdownWidget')
  const story = useMemo(() => findLatestCountdown(progress), [progress])

  useEffect(() => followCountdown(hasCountdown && hasWidget, story), [hasCountdown, hasWidget, story])
  // iOS only starts a Live Activity while the app is in the foreground, so try again when the viewer returns.
  useReturnToForeground(() => followCountdown(hasCountdown && hasWidget, story))

  useEffect(() => {
    if (!controller.isIosWithoutDynamicIsland) return
    const subscription = AppState.addEventListener('change', (state) => {
      if (state === 'background') void controller.alertNotificationForCurrentActivity()
    })
    return () => subscription.remove()
  }, [])

  return null
}
