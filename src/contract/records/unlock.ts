import { z } from 'zod'
import { nonNegative, timezoneOffset } from '../values'
import type { Branch, PlaylistEpisode } from './playlist'

/** The unlock of versions 2 to 4. */
export const EarlierUnlockBody = z.object({
  branchId: nonNegative,
  branchName: z.string(),
  episodeNumber: nonNegative,
  cost: nonNegative,
  autoUnlocked: z.boolean(),
  autoUnlockNextEpisode: z.boolean(),
})

export const UnlockEpisodeBody = EarlierUnlockBody.extend({
  /** The device's clock, in ms since the epoch. */
  deviceUnixTime: nonNegative,
  isCountdownUnlocked: z.boolean().optional(),
  overrideTestWaitTimerMetadataVariant: z.string().optional(),
  overrideTestPricingVariant: z.string().optional(),
  userTimezoneOffset: timezoneOffset.optional(),
})
export type UnlockEpisodeBody = z.infer<typeof UnlockEpisodeBody>

/** The unlock's answers by status. */
export interface UnlockEpisodeResponse {
  200: {
    /** Another one than was sent: the viewer has moved, and the playlist held no longer fits. */
    branchData: Branch
    protectedStreamUrl: string
    horizontalStreamUrl: string
    liquidStreamUrl: string
    /** To append to the playlist; may repeat what it holds. */
    nextEpisodes?: PlaylistEpisode[]
  }
  402: { reason?: string }
  403: {
    invalidDeviceTime?: boolean
    reason?: string
    /** The viewer has turned it off, perhaps on another device. */
    isAutoUnlockOff?: boolean
  }
  /** The price is no longer the one that was sent. */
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
