import type { LanguageCode } from '@/contract/languages'
import { type DiscoverySeries, isGeneralDistribution } from '@/contract/records/series'

/**
 * Returns the chance, in percent, that a viewer is assigned to this branch. Prefers the distribution for their language
 * to the general one.
 */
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
