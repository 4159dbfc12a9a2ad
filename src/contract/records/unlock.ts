import { z } from 'zod'
import { nonNegative, timezoneOffset } from '../values'
import type { Branch, PlaylistEpisode } from './playlist'

/** Request body of the unlock route in versions 2 to 4 of the API. */
export const EarlierUnlockBody = z.object({
  branchId: nonNegative,
  branchName: z.string(),
  episodeNumber: nonNegative,
  cost: nonNegative,
  autoUnlocked: z.boolean(),
  autoUnlockNextEpisode: z.boolean(),
})

export const UnlockEpisodeBody = EarlierUnlockBody.extend({
  /** Current time of the device's clock, in ms since the epoch. */
  deviceUnixTime: nonNegative,
  isCountdownUnlocked: z.boolean().optional(),
  overrideTestWaitTimerMetadataVariant: z.string().optional(),
  overrideTestPricingVariant: z.string().optional(),
  userTimezoneOffset: timezoneOffset.optional(),
})
export type UnlockEpisodeBody = z.infer<typeof UnlockEpisodeBody>

/** Response bodies by status. */
export interface UnlockEpisodeResponse {
  200: {
    /**
     * If this isn't the requested branch, the service has moved the viewer to another one, and the cached playlist is
     * outdated.
     */
    branchData: Branch
    protectedStreamUrl: string
    horizontalStreamUrl: string
    liquidStreamUrl: string
    /** Episodes to append to the cached playlist, which may already contain some of them. */
    nextEpisodes?: PlaylistEpisode[]
  }
  402: { reason?: string }
  403: {
    invalidDeviceTime?: boolean
    reason?: string
    /** True if the viewer has turned off automatic unlocking, perhaps on another device. */
    isAutoUnlockOff?: boolean
  }
  /** The price has changed since the app loaded the playlist. */
  412: { updatedCost: number }
}

export const StartCountdownBody = z.object({
  clientExpectedEndTime: z.coerce.date<Date>(),
  seriesSlug: z.string(),
  episodeId: nonNegative,
  episodeNumber: nonNegative,
  branchId: nonNegative,
  branchName: z.string(),
  overrideTestWaitTimerMetadataVariant: z.string().nullable(),
  userTimezoneOffset: timezoneOffset,
  isDevOverride: z.boolean(),
})
export type StartCountdownBody = z.input<typeof StartCountdownBody>

export interface Countdown {
  countdownExpiresAtISO: string
}
