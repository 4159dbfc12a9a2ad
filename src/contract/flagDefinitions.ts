/*
 * Declares the A/B tests and feature toggles with their variants and payload schemas, and derives
 * everything else from these two tables. An entry added to one of them also appears in the merged
 * table, the name types and the bootstrap list, without further edits. Payload types are inferred
 * from the schema functions, so a changed schema shows up as type errors where the payload is
 * used.
 */
import { z } from 'zod'
import { morvelaTVSupportedLanguageCodes } from './languageCodes'
import { acquisitionSurveyPayloadSchema } from './records/acquisitionSurvey'
import { emailVerificationVariants } from './testVariants'
import { disabledVariant, type Toggle } from './toggles'

/**
 * The tables are checked against this type with `satisfies` instead of being annotated with it. An
 * annotation would widen each schema to `z.ZodType` and lose the names, and the payload types
 * couldn't be inferred.
 */
export type FlagDefinition = {
  /**
   * Returns the schema of the variant's payload. It is a function, so that the app starts without building the schema.
   * If it is missing, any payload is valid.
   */
  definition?: () => z.ZodType
  /** Names of the variants that the flag service can assign. */
  variants: readonly string[]
}

const texts = () => z.record(z.string(), z.string())
/**
 * Both onboarding tests refer to this function itself, so a change affects both. An empty object
 * is valid, but each listed genre needs an id and a list of slugs.
 */
const onboarding = () =>
  z.object({
    shouldShowSummary: z.boolean().optional(),
    genres: z.array(z.object({ id: z.string(), seriesSlug: z.array(z.string()) })).optional(),
  })

// A flag counts as off if its variant lacks a required payload.
export const qnvABTestToggles = {
  testForYouPage: { variants: ['default'] },
  testUpdatePopup: {
    variants: ['control'],
    // The outer `optional()` makes a missing payload valid, so the flag can be on without one. If
    // there is a payload, it must be complete: `{ title: 'A' }` is rejected because the other
    // required texts are missing.
    definition: () =>
      z
        .object({
          title: z.string(),
          body: z.string(),
          primaryBtnText: z.string(),
          skipBtnConfig: z.object({ btnText: z.string(), canSkip: z.boolean() }).optional(),
          imgURL: z.string().optional(),
        })
        .optional(),
  },
  testUpdateFontsAndSpacing: { variants: ['control'] },
  testNotifyMeOnCountdown: {
    variants: ['default'],
    // Both a missing payload and `{}` are valid, so callers must decide what a missing
    // `showNotifyMe` means.
    definition: () => z.object({ showNotifyMe: z.boolean().optional() }).optional(),
  },
  testAutoUnlockUnchecked: {
    variants: ['control'],
    // There is no outer `optional()` here, so the payload is required although its field isn't:
    // `{}` is valid, but a variant without a payload turns the test off.
    definition: () => z.object({ autoUnlockUnchecked: z.boolean().optional() }),
  },
  testRatingPrompt: {
    variants: ['control'],
    definition: () =>
      z.object({
        showAfterSeriesCompletion: z.boolean().optional(),
        enableAppRatingPrompt: z.boolean().optional(),
      }),
  },
  testFlagA: { variants: ['control', 'variant_a'] },
  testEmailVerificationV2: {
    variants: emailVerificationVariants,
    definition: () =>
      z.object({ shouldShowHomescreenIcon: z.boolean().optional(), shouldDelay: z.boolean().optional() }),
  },
  testEmailVerificationV3: {
    variants: ['control'],
    // The field is required, so even `{}` is invalid.
    definition: () => z.object({ withEmailVerification: z.boolean() }),
  },
  testHorizontal: {
    variants: ['control'],
    definition: () => z.object({ isHorizontalSupportAvailableInApp: z.boolean().optional() }),
  },
  testEmailFunnel: { variants: ['control', 'iterable'] },
  testMorvelaTVRecommendations: {
    variants: [
      'control',
      'with_recommendations',
      'als_recommendations',
      'bpr_recommendations',
      'lmf_recommendations',
    ],
  },
  testWaitTimerMetadata: {
    variants: ['control'],
    // An unknown `type` invalidates the whole payload, including valid numbers beside it. A new
    // type therefore has to be added here before the flag service sends it.
    definition: () =>
      z.object({
        numberOfEpisodesToUnlockAfterWaitTime: z.number().optional(),
        waitTimeInMinutes: z.number().optional(),
        type: z.enum(['unlocking_at_7am', 'unlocking_at_7am_and_7pm']).optional(),
      }),
  },
  testWaitTimer: {
    variants: ['control', 'paywall_redesign', 'paywall_redesign_with_countdown'],
    // The default makes the output differ from the input: `{}` becomes `{ showCountdown: false }`,
    // so callers get a boolean and never undefined. The payload itself is still required.
    definition: () => z.object({ showCountdown: z.boolean().default(false) }),
  },
  testPromoCover: {
    variants: ['control', 'no_promo_cover_v2'],
    // Each of the two text maps accepts any string as a key, but one value that isn't a string
    // invalidates the whole payload.
    definition: () =>
      z.object({
        hidePromoCover: z.boolean().optional(),
        threshold: z.number().optional(),
        regularUsers: texts().optional(),
        newUsers: texts().optional(),
      }),
  },
  testCountdownWidget: { variants: ['control', 'live_activities_countdown_widget'] },
  testSearchPage: {
    variants: ['control', 'with_search', 'control_revamp', 'search_revamp', 'search_auto_sort'],
    definition: () => z.object({ isSuccessRateSorted: z.boolean().optional() }).optional(),
  },
  testApplovinAdjustCallback: { variants: ['control', 'allowCallback'] },
  testOnboardingFlow: { variants: ['control', 'with_summaries', 'auto_play'], definition: onboarding },
  testOnboardingV2: { variants: ['control', 'test_1', 'test_2'], definition: onboarding },
  testVideoWatermark: {
    variants: ['control', 'with_watermark'],
    definition: () => z.object({ watermarkEnabled: z.boolean().optional() }),
  },
  testUserAcquisitionSurvey: {
    variants: ['control', 'survey'],
    // The schema is defined with the survey's records, so a change there also changes which
    // payloads this flag accepts.
    definition: () => acquisitionSurveyPayloadSchema,
  },
  testShimmerAnimationOnCountdownbutton: { variants: ['control', 'with_animation'] },
  testOnboardingNotificationsPrompt: {
    variants: ['control', 'treatment'],
    definition: () => z.object({ showNotificationsScreen: z.boolean() }),
  },
  testPictureInPicture: {
    variants: ['control', 'enable_pip_ios', 'enable_pip_android', 'enable_pip'],
    // The schema doesn't link the fields to the variant names: `{ enablePiP: true }` is also valid
    // for "enable_pip_ios".
    definition: () =>
      z.object({
        enablePiPiOS: z.boolean().optional(),
        enablePiPAndroid: z.boolean().optional(),
        enablePiP: z.boolean().optional(),
      }),
  },
  testDailyPuzzle: {
    variants: ['control', 'with_puzzle'],
    // The app opens this URL, so only allow web pages, not links that open other apps.
    definition: () => z.object({ url: z.url({ protocol: /^https?$/ }) }).optional(),
  },
  testAAOne: { variants: ['control', 'variant'] },
  testEpisodePricing: {
    variants: ['control', 'with_episode_pricing'],
    // `{ enabled: false }` is a valid payload, so the flag being on doesn't imply that this field
    // is true.
    definition: () => z.object({ enabled: z.boolean() }),
  },
} as const satisfies Record<string, FlagDefinition>

/**
 * `z.record` with an enum as its key would require a text for every language. `z.partialRecord`
 * accepts `{ en: 'Hi' }` alone, but still rejects an unsupported key such as "sv".
 */
const textsByLanguage = () =>
  z.partialRecord(z.enum(morvelaTVSupportedLanguageCodes), z.string().optional()).optional()

export const qnvFeatureToggles = {
  featureWebRecommendations: { variants: ['default'] },
  featureWebBanner: { variants: ['default'], definition: () => z.object({ title: z.string() }) },
  featureCreateAccount: { variants: ['default'] },
  featureDeleteAccount: { variants: ['default'] },
  featureHealth: { variants: ['default'] },
  featureAirPlay: { variants: ['default'] },
  featurePictureInPicture: { variants: ['default'] },
  featureEpisodeNavigation: { variants: ['default'] },
  featureUpdatesUserCalls: {
    variants: ['default'],
    // Each group of texts may be missing, but `context` needs both of its texts if it is present.
    // The payload itself is required, and `{}` is enough.
    definition: () =>
      z.object({
        headline: textsByLanguage(),
        popup_headline: textsByLanguage(),
        popup_description: textsByLanguage(),
        after_claim_title: textsByLanguage(),
        after_claim_body: textsByLanguage(),
        context: z.object({ subscribed: z.string(), unsubscribed: z.string() }).optional(),
      }),
  },
  featureSpanishFromLatinAmerica: { variants: ['default'] },
} as const satisfies Record<string, FlagDefinition>

/**
 * The names must differ between the two tables, because the spread would silently replace a test
 * with a feature of the same name.
 */
export const qnvFlags = { ...qnvABTestToggles, ...qnvFeatureToggles }

export type ABTestName = keyof typeof qnvABTestToggles
export type FeatureName = keyof typeof qnvFeatureToggles
export type FlagName = keyof typeof qnvFlags
/**
 * `Object.keys` returns `string[]`, so the cast is needed. It holds because the merged table has
 * no keys besides the declared ones. The tests come first, then the features.
 */
export const flagNames = Object.keys(qnvFlags) as FlagName[]

/**
 * Infers the payload from the return type of `definition`. `NonNullable` removes the undefined
 * that an outer `optional()` adds, so `testDailyPuzzle` gives `{ url: string }` even though its
 * payload may be missing. Callers have to handle that case themselves. A flag without a
 * definition, such as `testFlagA`, gives `unknown`.
 */
export type PayloadOf<Name extends FlagName> = (typeof qnvFlags)[Name] extends {
  definition: () => infer Schema extends z.ZodType
}
  ? NonNullable<z.output<Schema>>
  : unknown

/** Viewers with this flag are excluded from all A/B tests. */
export const UNIVERSAL_CONTROL_FLAG_NAME = 'universalControl'
/** Viewers with this flag are excluded from the A/B tests in its payload. */
export const RENEWALS_HOLDOUT_FLAG_NAME = 'renewalsHoldout'

/**
 * `Object.hasOwn` ignores inherited properties, so "toString" isn't taken for a test, as it would
 * be with `in`.
 */
export const isABTest = (name: string): name is ABTestName => Object.hasOwn(qnvABTestToggles, name)

/** All flags are off until the flag service has responded for the first time. */
export const qnvUnleashBootstrapData: Toggle[] = flagNames.map((name) => ({
  name,
  enabled: false,
  impressionData: false,
  variant: disabledVariant,
}))
