import { z } from 'zod'
import { c } from '../builder'
import { type RewardClaimResult, readClaimResult } from '../records/rewards'

export const rewardRouter = c.router(
  {
    claimReward: {
      summary: 'Claim a reward',
      method: 'POST',
      path: '/claim',
      body: () => z.object({ name: z.string() }),
      responses: { 200: c.type<RewardClaimResult>(readClaimResult), 404: 'Reward not found' },
    },
  },
  { pathPrefix: '/rewards' },
)
