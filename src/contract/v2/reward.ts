import { z } from 'zod'
import { c } from '../builder'
import type { RewardClaimResult } from '../records/rewards'

export const rewardRouter = c.router(
  {
    claimReward: {
      summary: 'Claim a reward',
      method: 'POST',
      path: '/claim',
      body: () => z.object({ name: z.string() }),
      responses: { 200: c.type<RewardClaimResult>(), 404: 'Reward not found' },
    },
  },
  { pathPrefix: '/rewards' },
)
