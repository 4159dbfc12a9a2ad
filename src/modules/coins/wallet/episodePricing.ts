import { EPISODE_PRICING_TEST_COST } from '@/contract/constants'
import { useSafeABTest } from '@/flags/useSafeABTest'

/** Whether the viewer is in the A/B test that shows balances as a number of episodes instead of coins. */
export const useIsUserInEpisodePricing = () => useSafeABTest('testEpisodePricing').payload?.enabled ?? false

export const episodeBalanceFromCoins = (coins: number) => Math.floor(coins / EPISODE_PRICING_TEST_COST)
