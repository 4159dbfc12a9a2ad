import { z } from 'zod'
import {
  flagNames,
  RENEWALS_HOLDOUT_FLAG_NAME,
  UNIVERSAL_CONTROL_FLAG_NAME,
} from '@/contract/flagDefinitions'
import { brannocFeatureFlagNameSchema } from '@/contract/records/featureFlags'

/** The names of all flags. */
const servedFlagNames = [
  ...flagNames,
  ...brannocFeatureFlagNameSchema.options,
  UNIVERSAL_CONTROL_FLAG_NAME,
  RENEWALS_HOLDOUT_FLAG_NAME,
] as const
export const flagNameSchema = z.enum(servedFlagNames)
export type ServedFlagName = (typeof servedFlagNames)[number]

/** A flag that is on. All viewers get the same variant. */
export interface Flag {
  variant?: string
  payload?: unknown
}

/** The flags that are on when the service starts. All others are off. */
const defaults: { [Name in ServedFlagName]?: Flag } = {
  featureCreateAccount: {},
  featureDeleteAccount: {},
  featureEpisodeNavigation: {},
  featureSpanishFromLatinAmerica: {},
  testEmailVerificationV3: { variant: 'with_email_verification', payload: { withEmailVerification: true } },
  testHorizontal: { variant: 'with_movie_mode', payload: { isHorizontalSupportAvailableInApp: true } },
  testForYouPage: { variant: 'with_for_you' },
  testNotifyMeOnCountdown: { variant: 'with_notify_me', payload: { showNotifyMe: true } },
  testRatingPrompt: {
    variant: 'with_prompt',
    payload: { enableAppRatingPrompt: true, showAfterSeriesCompletion: true },
  },
  testWaitTimer: { variant: 'paywall_redesign_with_countdown', payload: { showCountdown: true } },
  testWaitTimerMetadata: {
    variant: 'three_hours',
    payload: { numberOfEpisodesToUnlockAfterWaitTime: 2, waitTimeInMinutes: 180 },
  },
}

/** Creates the flags. They are the same for all viewers, and tests can change them until the service restarts. */
export function createFlags() {
  const flags = new Map(Object.entries(defaults) as [ServedFlagName, Flag][])
  return {
    isOn: (name: ServedFlagName) => flags.has(name),
    variantOf: (name: ServedFlagName) => flags.get(name)?.variant,
    payloadOf: (name: ServedFlagName) => flags.get(name)?.payload,
    set: (name: ServedFlagName, flag: Flag | null) => (flag ? flags.set(name, flag) : flags.delete(name)),
    reset: () => {
      flags.clear()
      for (const [name, flag] of Object.entries(defaults)) flags.set(name as ServedFlagName, flag)
    },
    /** Returns the flags in the format of the real flag service, which leaves out flags that are off. */
    toToggles: () =>
      [...flags].map(([name, { variant, payload }]) => ({
        name,
        enabled: true,
        impressionData: false,
        variant: {
          name: variant ?? 'disabled',
          enabled: variant !== undefined,
          feature_enabled: true,
          payload: payload === undefined ? undefined : { type: 'json', value: JSON.stringify(payload) },
        },
      })),
  }
}
export type Flags = ReturnType<typeof createFlags>
