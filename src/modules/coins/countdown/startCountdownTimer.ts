import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { api } from '@/client/serviceClient'
import { sendEvent } from '@/modules/crm'
import { updateCountdownExpiresAt } from '@/state/slices/seriesProgressSlice'
import { store } from '@/state/store'
import { getCurrentTimezoneOffset } from '@/state/timezone'
import { getOverriddenVariant } from '../overriddenVariant'

export interface LockedEpisode {
  seriesId: number
  seriesSlug: string
  seriesTitle: string
  branchId: number
  branchName: string
  episodeId: number
  episodeNumber: number
}

/** The locked episode and its countdown, as in analytics events and error reports. */
export type CountdownContainerInfo = LockedEpisode & { isUnlocking: boolean; shouldShowNotifyMe: boolean }

interface CountdownStart {
  countdownContainerProps: CountdownContainerInfo
  /** When the app expects the countdown to end. The service decides when it really ends. */
  clientExpectedEndTime: Date
  isDevOverride: boolean
}

export function countdownExpiresIsoFrom409Body(body: unknown) {
  const { countdownExpiresAtISO: end } = (body ?? {}) as { countdownExpiresAtISO?: unknown }
  return typeof end === 'string' && end !== '' ? end : null
}

/** Starts a countdown in the service, and stores its end. Returns false if the response contains none. */
export async function startCountdownTimer(start: CountdownStart) {
  try {
    return await requestCountdown(start)
  } catch (error) {
    const extra = { ...start.countdownContainerProps }
    sendErrorToSentry({ name: 'StartCountdownError', error, context: { extra } })
    throw error
  }
}

async function requestCountdown({
  countdownContainerProps,
  clientExpectedEndTime,
  isDevOverride,
}: CountdownStart) {
  const { seriesId, seriesSlug, seriesTitle, branchId, branchName } = countdownContainerProps
  const { episodeId, episodeNumber } = countdownContainerProps
  const trackedEpisode = { seriesId, seriesSlug, episodeId, episodeNumber }
  const episode = { seriesSlug, branchId, branchName, episodeId, episodeNumber }
  const service = {
    overrideTestWaitTimerMetadataVariant: getOverriddenVariant('testWaitTimerMetadata') ?? null,
    userTimezoneOffset: getCurrentTimezoneOffset(),
  }
  const { status, body } = await api.v5.series.progress.startCountdown.mutate({
    params: { seriesId },
    body: { ...episode, ...service, clientExpectedEndTime, isDevOverride },
  })

  const storeEnd = (event: string, countdownExpiresAt: string) => {
    store.dispatch(updateCountdownExpiresAt({ seriesId, countdownExpiresAt }))
    trackInfo(event, { seriesId, ...episode, ...service, countdownExpiresAt })
  }
  switch (status) {
    case 201: {
      storeEnd('countdown-timer-start', body.countdownExpiresAtISO)
      const countdownExpiresAt = new Date(body.countdownExpiresAtISO)
      const dataFields = { seriesId, seriesSlug, seriesTitle, episodeId, episodeNumber, countdownExpiresAt }
      void sendEvent({ eventName: 'countDownScreenReached', dataFields })
      return true
    }
    case 409: {
      const runningEnd = countdownExpiresIsoFrom409Body(body)
      if (runningEnd) storeEnd('countdown-timer-recovered_already_set', runningEnd)
      else trackInfo('countdown-timer-recovered_already_set-missing_iso', trackedEpisode)
      return runningEnd !== null
    }
    case 500:
      throw new Error('Internal server error')
    default:
      trackInfo('countdown-timer-start-unexpected_status', { ...trackedEpisode, status })
      return false
  }
}
