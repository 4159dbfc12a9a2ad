import type { SeriesProgress } from '@/contract/records/progress'
import { isSamePoint, listReported, resumesHere, toResumePoint, type Versions } from './resumePoint'

/**
 * How the device exchanges the progress in one series with the service. The stored progress contains the state of this
 * exchange, which only the functions in this file change. Two fields decide about the next step:
 *
 * - `isUnsent` is false: none. The service has the position, will soon respond, or has refused it too often.
 * - `isUnsent` is true: send the position.
 * - `isDoubtful` is true, too: first merge the service's progress, because it is unclear which reports have arrived.
 */
export function getNextStep({ isUnsent, isDoubtful }: SeriesProgress) {
  if (!isUnsent) return undefined
  return isDoubtful ? 'merge' : 'send'
}

/** Also true if the last report has no response yet. */
export const isUnconfirmed = (device: SeriesProgress) =>
  device.isUnsent || !isSamePoint(device, listReported(device)[0])

/** A report can still arrive this long after it was sent, for example when the phone has left a tunnel. */
const MAX_DELAY_MS = 30_000

/** Returns the points that the service hasn't confirmed, but may still receive, even after a later one. */
const listDelayed = (device: SeriesProgress | undefined) =>
  listReported(device).filter(({ sentAt = 0 }) => Date.now() - sentAt < MAX_DELAY_MS)

export const markWatched = (device: SeriesProgress | undefined, hasOpenedEpisode: boolean) => ({
  known: listReported(device),
  isUnsent: true,
  hasOpenedEpisode: hasOpenedEpisode || Boolean(device?.hasOpenedEpisode),
})

export function markSent(device: SeriesProgress): SeriesProgress {
  const reported = listReported(device)
  let sentAt = Date.now()
  // The time identifies the report, and the loop and `sendUnsentProgress` can both send one in the same millisecond.
  while (reported.some((point) => point.sentAt === sentAt)) sentAt += 1
  return { ...device, known: [...reported, { ...toResumePoint(device), sentAt }], isUnsent: false }
}

const getSentAt = (sent: SeriesProgress) => sent.known?.at(-1)?.sentAt

/** Whether the stored progress still contains the report that `markSent` has added to `sent`. */
export const hasReport = (device: SeriesProgress, sent: SeriesProgress) =>
  listReported(device).some(({ sentAt }) => sentAt === getSentAt(sent))

/**
 * After this number of failures, a series is only reported again if the viewer watches on or the service returns other
 * progress.
 */
export const MAX_FAILED_REPORTS = 5

export function markFailed(device: SeriesProgress): SeriesProgress {
  // Reports that are sent at the same time also fail together. They count as one, until the next merge.
  const failedReports = (device.failedReports ?? 0) + (device.isDoubtful ? 0 : 1)
  const isUnsent = device.isUnsent || failedReports < MAX_FAILED_REPORTS
  return { ...device, failedReports, isUnsent, isDoubtful: true }
}

/** `sent` is what `markSent` returned for this report. `device` may already contain newer progress. */
export function markReceived(device: SeriesProgress, sent: SeriesProgress): SeriesProgress {
  const isOvertaken = device.known?.[0] !== sent.known?.[0]
  if (isOvertaken && !device.isUnsent && !isSamePoint(device, sent)) {
    // The service has responded to a later request first, and may have replaced the latest point with this one.
    return { ...device, isUnsent: true, failedReports: 0, isDoubtful: true }
  }
  const { hasOpenedEpisode = true } = sent
  const isOpeningReceived = hasOpenedEpisode && device.currentEpisodeId === sent.currentEpisodeId
  return {
    ...device,
    known: [toResumePoint(sent), ...listDelayed(device).filter(({ sentAt }) => sentAt !== getSentAt(sent))],
    hasOpenedEpisode: device.hasOpenedEpisode && !isOpeningReceived,
    failedReports: 0,
    isDoubtful: false,
  }
}

/** The service's response contains no progress. Without this, a doubtful series would wait for it for ever. */
export const skipMerge = (device: SeriesProgress): SeriesProgress => ({ ...device, isDoubtful: false })

/** Merges the progress on the device with the service's response. */
export function mergeProgress(versions: Versions): SeriesProgress | undefined {
  const { device, service } = versions
  // If a link has opened the gate of a new series, the service has no progress yet. Keep the checkbox as it is.
  const hasOnlyChoice = !service && device?.autoUnlockChoice !== undefined && isSamePoint(device)
  const merged = hasOnlyChoice || resumesHere(versions) ? device : service
  return (
    merged && {
      ...merged,
      isAutoUnlock: mergeSetting('isAutoUnlock', versions),
      autoUnlockChoice: mergeChoice(versions),
      countdownExpiresAt: mergeSetting('countdownExpiresAt', versions),
      known: [toResumePoint(service), ...listDelayed(device)],
      isDoubtful: false,
      isUnsent: !isSamePoint(merged, service),
      hasOpenedEpisode: device?.hasOpenedEpisode,
    }
  )
}

/**
 * The device stores a setting only after the service has accepted it. So a value that has changed since the request is
 * newer than the response.
 */
function mergeSetting<Field extends 'isAutoUnlock' | 'countdownExpiresAt'>(
  field: Field,
  { device, deviceAtRequest, service }: Versions,
) {
  const own = device?.[field] ?? null
  return service && own === (deviceAtRequest?.[field] ?? null) ? service[field] : own
}

/** If another device has changed the setting, this is newer than a checkbox that was only checked here. */
function mergeChoice(versions: Versions) {
  const { autoUnlockChoice, isAutoUnlock = null } = versions.device ?? {}
  const isOutdated = autoUnlockChoice && mergeSetting('isAutoUnlock', versions) !== isAutoUnlock
  return isOutdated ? undefined : autoUnlockChoice
}
