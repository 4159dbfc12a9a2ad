import type { LanguageCode } from '@/contract/languages'

interface ShelvesArguments {
  userId: string
  language: LanguageCode
  /**
   * `testMorvelaTVRecommendationsOverrideValue` and `testPromoCoverOverrideValue` are empty strings without an
   * override.
   */
  testMorvelaTVRecommendationsOverrideValue: string
  testPromoCoverOverrideValue: string
  genreSelected: string | undefined
}

type Builders = Record<string, (...values: never[]) => readonly unknown[]>
type Scope<B extends Builders> = { readonly _def: readonly [string] } & {
  readonly [K in keyof B]: ((...values: Parameters<B[K]>) => { queryKey: readonly unknown[] }) & {
    readonly _def: readonly [string, string]
  }
}

/**
 * Creates functions that return query keys of the form `[scope, builder, ...values]`. `_def` is the common prefix of
 * these keys, with which all of them can be invalidated.
 */
function scope<B extends Builders>(name: string, builders: B): Scope<B> {
  const members = Object.entries(builders).map(([key, values]) => {
    const build = (...args: never[]) => ({ queryKey: [name, key, ...values(...args)] })
    return [key, Object.assign(build, { _def: [name, key] as const })]
  })
  return Object.assign(Object.fromEntries(members), { _def: [name] as const }) as Scope<B>
}

/**
 * Keys of viewer-specific data must contain the user id. Without it, the next viewer would see the data in components
 * that are already open, because `changeViewer` doesn't remove it there.
 */
export const queryKeys = {
  user: scope('user', {
    dbUserMetadata: (userId: string) => [userId],
    validateDeviceTime: () => ['device-time'],
  }),
  unleash: scope('unleash', {
    adminGetFlags: () => ['unleash-admin-get-flags'],
    adminGetVariant: (flagName: string) => ['unleash-admin-get-variant', flagName],
  }),
  shelves: scope('shelves', {
    all: (by: ShelvesArguments) => [
      by.userId,
      by.language,
      by.testMorvelaTVRecommendationsOverrideValue,
      by.testPromoCoverOverrideValue,
      by.genreSelected,
    ],
  }),
  shelf: scope('shelf', {
    all: (by: { userId: string; language: LanguageCode; slug: string }) => [by.userId, by.language, by.slug],
  }),
  developerShelves: scope('developerShelves', {
    all: (by: { userId: string; language: LanguageCode }) => [by.userId, by.language],
  }),
  wallet: scope('wallet', {
    get: (userId: string) => [userId],
    purchaseHistory: (userId: string) => [userId],
    bonusHistory: (userId: string) => [userId],
    episodesUnlocked: (userId: string) => [userId],
    seriesAutoUnlockSettings: (userId: string) => [userId],
  }),
  series: scope('series', {
    playlistItems: (userId: string, seriesId: number, version: string) => [userId, seriesId, version],
    details: (seriesIdAndSlug: string) => [seriesIdAndSlug],
  }),
  reward: scope('reward', { getRewards: (userId: string, language: LanguageCode) => [userId, language] }),
  search: scope('search', {
    prefetchData: (userId: string, language: LanguageCode) => ['prefetched-data', userId, language],
  }),
}
