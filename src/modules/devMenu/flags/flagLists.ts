import { type ABTestName, type FeatureName, isABTest, qnvFeatureToggles } from '@/contract/flagDefinitions'

export const convertToFriendlyFlagName = (name: string) => name.replace(/^(test|feature)/, '')

const isFeature = (name: string): name is FeatureName => Object.hasOwn(qnvFeatureToggles, name)

interface Choice {
  /** All flags of the service, including those that this release doesn't use. */
  names: string[]
  favorites: string[]
  filter: string
}

/** Returns the A/B tests and features that this release uses, with favorite tests first. */
export function listFlags({ names, favorites, filter }: Choice) {
  const matching = names
    .filter((name) => name.toLowerCase().includes(filter.toLowerCase()))
    .sort((a, b) => a.localeCompare(b))
  const isFavorite = (name: string) => favorites.includes(name)
  const abTests = matching.filter((name): name is ABTestName => isABTest(name))
  return {
    abTests: [...abTests.filter(isFavorite), ...abTests.filter((name) => !isFavorite(name))],
    features: matching.filter(isFeature),
  }
}
