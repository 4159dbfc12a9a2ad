import type { LanguageCode } from '@/contract/languages'
import { type DiscoverySeries, isGeneralDistribution } from '@/contract/records/series'

/** In percent. Uses the distribution for the language if there is one, and the general one otherwise. */
export function getChance(
  { branchDistributions = [] }: Pick<DiscoverySeries, 'branchDistributions'>,
  branchId: number,
  language: LanguageCode,
) {
  const distribution =
    branchDistributions.find(({ languages }) => languages.includes(language)) ??
    branchDistributions.find(isGeneralDistribution)
  return distribution?.distributionList.find((entry) => entry.branchId === branchId)?.chance ?? 0
}
