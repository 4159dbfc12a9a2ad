import { type FlagName, type PayloadOf, qnvFlags } from '@/contract/flagDefinitions'
import type { Flags } from './flags'

/**
 * Variants that the developer menu offers in addition to those in `contract/flagDefinitions`, and the payloads without
 * which a variant has no effect.
 */
const payloads: { [Name in FlagName]?: Record<string, PayloadOf<Name> | undefined> } = {
  testAutoUnlockUnchecked: { unchecked: { autoUnlockUnchecked: true } },
  testEmailVerificationV2: {
    with_delayed_icon: { shouldShowHomescreenIcon: true, shouldDelay: true },
    with_email_verification: { shouldShowHomescreenIcon: true, shouldDelay: false },
  },
  testEpisodePricing: { control: { enabled: false }, with_episode_pricing: { enabled: true } },
  testOnboardingNotificationsPrompt: {
    control: { showNotificationsScreen: false },
    treatment: { showNotificationsScreen: true },
  },
  testPictureInPicture: {
    enable_pip_ios: { enablePiPiOS: true },
    enable_pip_android: { enablePiPAndroid: true },
    enable_pip: { enablePiP: true },
  },
  testPromoCover: { no_promo_cover_v2: { hidePromoCover: true } },
  testUpdateFontsAndSpacing: { larger: undefined },
  testVideoWatermark: { with_watermark: { watermarkEnabled: true } },
  testWaitTimer: {
    control: { showCountdown: false },
    paywall_redesign: { showCountdown: false },
    paywall_redesign_with_countdown: { showCountdown: true },
  },
  testWaitTimerMetadata: {
    unlocking_at_7am: { type: 'unlocking_at_7am', numberOfEpisodesToUnlockAfterWaitTime: 5 },
    unlocking_at_7am_and_7pm: { type: 'unlocking_at_7am_and_7pm', numberOfEpisodesToUnlockAfterWaitTime: 3 },
  },
}

export const isFlag = (name: string): name is FlagName => Object.hasOwn(qnvFlags, name)

/** Returns the payload of each variant of a flag, including the variant that viewers currently get. */
export function listVariants(flags: Flags, name: FlagName): Map<string, unknown> {
  const variants = new Map<string, unknown>(qnvFlags[name].variants.map((variant) => [variant, undefined]))
  for (const [variant, payload] of Object.entries(payloads[name] ?? {})) variants.set(variant, payload)
  const assigned = flags.variantOf(name)
  return assigned ? variants.set(assigned, flags.payloadOf(name)) : variants
}
