import type { SeriesProgress } from '@/contract/records/progress'
import { markFailed, markSent, mergeProgress } from './exchange'
import { toResumePoint } from './resumePoint'

/** Parses a short notation: "3 at 20 of 60" is second 20 of episode 3, which is 60 seconds long. */
function progressAt(text: string, changes: Partial<SeriesProgress> = {}) {
  const [number = 0, seconds = 0, duration = 0] = [...text.matchAll(/[\d.]+/g)].map(Number)
  return {
    currentEpisodeId: 100 + number,
    currentEpisodeNumber: number,
    currentPosition: seconds * 1000,
    currentDuration: duration * 1000,
    isCompleted: text.includes('finished'),
    isAutoUnlock: null,
    countdownExpiresAt: null,
    ...changes,
  } as SeriesProgress
}

function describePoint(progress: SeriesProgress | undefined) {
  if (!progress) return 'none'
  const { currentEpisodeNumber, currentPosition, isCompleted } = progress
  return `${currentEpisodeNumber} at ${currentPosition / 1000}${isCompleted ? ', finished' : ''}`
}

describe('mergeProgress', () => {
  interface Case {
    title: string
    /** Episodes and positions that the device has sent to the service. */
    reported: string[]
    device: string
    /** The last report failed, though the service may have received it. */
    hasFailed?: boolean
    service: string
    merged: string
  }

  test.each<Case>([
    // The viewer has only watched on this device.
    {
      title: 'continued watching',
      reported: ['1 at 0'],
      device: '4 at 5',
      service: '1 at 0',
      merged: '4 at 5',
    },
    { title: 'went back', reported: ['5 at 30'], device: '2 at 0', service: '5 at 30', merged: '2 at 0' },
    {
      title: 'watched three episodes whose reports failed',
      reported: ['1 at 0', '2 at 0', '3 at 0', '4 at 5'],
      device: '4 at 5',
      hasFailed: true,
      service: '1 at 0',
      merged: '4 at 5',
    },
    {
      title: 'closed the app before any report got a response',
      reported: ['1 at 0', '2 at 0', '3 at 5'],
      device: '3 at 5',
      service: '1 at 0',
      merged: '3 at 5',
    },
    {
      title: 'went back after a response was lost',
      reported: ['5 at 0', '6 at 10'],
      device: '2 at 0',
      service: '6 at 10',
      merged: '2 at 0',
    },
    {
      title: 'finished the series offline',
      reported: ['9 at 0', '9 at 0, finished'],
      device: '9 at 0, finished',
      hasFailed: true,
      service: '9 at 0',
      merged: '9 at 0, finished',
    },
    {
      title: 'restarted a finished series',
      reported: ['9 at 0, finished'],
      device: '1 at 0',
      service: '9 at 0, finished',
      merged: '1 at 0',
    },
    { title: 'started a series offline', reported: [], device: '1 at 5', service: '', merged: '1 at 5' },

    // The viewer has only watched on another device.
    {
      title: 'continued watching elsewhere',
      reported: ['1 at 9'],
      device: '1 at 9',
      service: '3 at 0',
      merged: '3 at 0',
    },
    {
      title: 'went back elsewhere',
      reported: ['5 at 9'],
      device: '5 at 9',
      service: '2 at 0',
      merged: '2 at 0',
    },
    {
      title: 'closed the app before the last response, and went back elsewhere',
      reported: ['5 at 4', '5 at 9'],
      device: '5 at 9',
      service: '2 at 0',
      merged: '2 at 0',
    },
    {
      title: 'went back elsewhere, while the player continued here until the service responded',
      reported: ['5 at 9'],
      device: '5 at 14',
      service: '2 at 0',
      merged: '2 at 0',
    },
    {
      title: 'went back elsewhere, while the player opened the next episode here until the service responded',
      reported: ['5 at 59 of 60'],
      device: '6 at 3',
      service: '2 at 0',
      merged: '2 at 0',
    },
    {
      title: 'restarted the series elsewhere, while the player finished it here until the service responded',
      reported: ['9 at 59 of 60'],
      device: '9 at 0 of 60, finished',
      service: '2 at 0',
      merged: '2 at 0',
    },
    {
      title: 'finished the series elsewhere',
      reported: ['5 at 9'],
      device: '5 at 9',
      service: '9 at 0, finished',
      merged: '9 at 0, finished',
    },
    {
      title: 'restarted a finished series elsewhere',
      reported: ['9 at 0, finished'],
      device: '9 at 0, finished',
      service: '2 at 0',
      merged: '2 at 0',
    },
    { title: 'has a new device', reported: [], device: '', service: '3 at 20', merged: '3 at 20' },
    { title: 'lost their progress', reported: ['3 at 0'], device: '3 at 0', service: '', merged: 'none' },

    // The viewer has watched on both devices.
    {
      title: 'continued the same episode here, and went back elsewhere',
      reported: ['5 at 9'],
      device: '5 at 40',
      service: '2 at 0',
      merged: '5 at 40',
    },
    {
      title: 'watched several episodes here, and went back elsewhere',
      reported: ['5 at 59 of 60'],
      device: '8 at 0',
      service: '2 at 0',
      merged: '8 at 0',
    },
    {
      title: 'got further here',
      reported: ['1 at 0'],
      device: '6 at 0',
      service: '4 at 0',
      merged: '6 at 0',
    },
    {
      title: 'got further elsewhere',
      reported: ['1 at 0'],
      device: '4 at 0',
      service: '6 at 0',
      merged: '6 at 0',
    },
    {
      title: 'finished the last episode here, and went back elsewhere',
      reported: ['8 at 59 of 60'],
      device: '9 at 0 of 60, finished',
      service: '2 at 0',
      merged: '9 at 0, finished',
    },
    {
      title: 'finished the series here',
      reported: ['1 at 0'],
      device: '9 at 0, finished',
      service: '9 at 5',
      merged: '9 at 0, finished',
    },
  ])('a viewer who $title resumes at $merged', ({ reported, device, hasFailed, service, merged }) => {
    const own = device
      ? progressAt(device, {
          known: reported.length > 0 ? reported.map((text) => toResumePoint(progressAt(text))) : undefined,
          isUnsent: hasFailed ?? !reported.includes(device),
        })
      : undefined
    const response = service ? progressAt(service) : undefined
    const progress = mergeProgress({ device: own, deviceAtRequest: own, service: response })
    expect(describePoint(progress)).toBe(merged)
    expect(progress?.isUnsent ?? false).toBe(merged !== describePoint(response))
  })

  test('keeps a restarted series if the service stores the end of a finished one', () => {
    const device = progressAt('1 at 0', {
      known: [toResumePoint(progressAt('9 at 0, finished'))],
      isUnsent: false,
    })
    const service = progressAt('9 at 88, finished')
    expect(describePoint(mergeProgress({ device, deviceAtRequest: device, service }))).toBe('1 at 0')
  })

  test('keeps progress that was watched offline, if the app was closed before the last report could fail', () => {
    const watched = progressAt('9 at 0', { known: [toResumePoint(progressAt('5 at 0'))], isUnsent: true })
    const device = markSent(markFailed(markSent(watched)))
    const versions = { device, deviceAtRequest: device, service: progressAt('6 at 0') }
    expect(describePoint(mergeProgress(versions))).toBe('9 at 0')
  })

  test('recognises a response that is older than the last reports', () => {
    const deviceAtRequest = progressAt('3 at 0', {
      known: [toResumePoint(progressAt('2 at 0')), toResumePoint(progressAt('3 at 0'))],
    })
    const device = { ...deviceAtRequest, known: [toResumePoint(progressAt('3 at 0'))] }
    const service = progressAt('2 at 0')
    expect(describePoint(mergeProgress({ device, deviceAtRequest, service }))).toBe('3 at 0')
  })

  test.each(['3 at 20', '3 at 21'])('sends nothing to a service that rounds 20.4 s to %s', (service) => {
    const device = progressAt('3 at 20.4')
    const versions = { device, deviceAtRequest: device, service: progressAt(service) }
    expect(mergeProgress(versions)?.isUnsent).toBe(false)
  })

  test.each([
    { isUnsent: false, service: '2 at 0', merged: '2 at 0' },
    { isUnsent: true, service: '2 at 0', merged: '5 at 0' },
    { isUnsent: true, service: '7 at 0', merged: '7 at 0' },
  ])('reads a record of an earlier version, unsent: $isUnsent, service: $service', (row) => {
    const device = progressAt('5 at 0', { isUnsent: row.isUnsent })
    const versions = { device, deviceAtRequest: device, service: progressAt(row.service) }
    expect(describePoint(mergeProgress(versions))).toBe(row.merged)
  })

  test.each([
    { title: 'turned off elsewhere', atRequest: true, device: true, service: false, merged: false },
    { title: 'turned on elsewhere', atRequest: null, device: null, service: true, merged: true },
    {
      title: 'turned off here since the request',
      atRequest: true,
      device: false,
      service: true,
      merged: false,
    },
  ])('merges the auto-unlock setting if it was $title', ({ atRequest, device, service, merged }) => {
    const at = (isAutoUnlock: boolean | null) => progressAt('3 at 0', { isAutoUnlock })
    const versions = { device: at(device), deviceAtRequest: at(atRequest), service: at(service) }
    expect(mergeProgress(versions)).toMatchObject({ isAutoUnlock: merged })
  })

  test('keeps a choice that the service has not stored yet', () => {
    const device = progressAt('3 at 0', { isAutoUnlock: true, autoUnlockChoice: false })
    const service = progressAt('4 at 0', { isAutoUnlock: true })
    const merged = mergeProgress({ device, deviceAtRequest: device, service })
    expect(merged).toMatchObject({ currentEpisodeNumber: 4, autoUnlockChoice: false })
  })

  test('unchecks auto-unlock if another device has turned it off since the viewer checked it', () => {
    const device = progressAt('3 at 0', { isAutoUnlock: null, autoUnlockChoice: true })
    const service = progressAt('4 at 0', { isAutoUnlock: false })
    const merged = mergeProgress({ device, deviceAtRequest: device, service })
    expect(merged).toMatchObject({ isAutoUnlock: false, autoUnlockChoice: undefined })
  })
})
