import { EPISODE_PRICING_TEST_COST } from '@/contract/constants'
import { useSafeABTest } from '@/flags/useSafeABTest'

/** These viewers see coins as whole episodes. */
export const useIsUserInEpisodePricing = () => useSafeABTest('testEpisodePricing').payload?.enabled ?? false

export const episodeBalanceFromCoins = (coins: number) => Math.floor(coins / EPISODE_PRICING_TEST_COST)
