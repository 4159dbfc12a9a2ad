import { z } from 'zod'
import { c } from '../builder'
import { listOf } from '../readers'
import { type RewardEntry, readReward } from '../records/rewards'

export const rewardRouter = c.router(
  {
    getRewards: {
      summary: 'Get rewards, claimed and unclaimed',
      method: 'GET',
      path: '',
      responses: { 200: c.type<RewardEntry[]>(listOf(readReward)) },
    },
    getClaimedRewards: {
      summary: 'Get claimed rewards',
      method: 'GET',
      path: '/claimed',
      responses: { 200: c.type<unknown>() },
      deprecated: true,
    },
    claimReward: {
      summary: 'Claim a reward',
      method: 'POST',
      path: '/claim',
      body: () => z.object({ name: z.string() }),
      responses: { 200: c.type<unknown>(), 404: 'Reward not found' },
      deprecated: true,
    },
    clearRewards: {
      summary: 'Clear all rewards (dev menu)',
      method: 'POST',
      path: '/clear',
      body: c.noBody(),
      responses: { 200: 'OK', 403: 'Forbidden' },
    },
  },
  { pathPrefix: '/rewards' },
)
