import { c } from '../builder'
import type { WalletBalance } from '../records/wallet'

export const profileRouter = c.router(
  {
    wallet: {
      summary: 'Gets wallet information',
      method: 'GET',
      path: '/wallet',
      responses: { 200: c.type<WalletBalance>() },
    },
  },
  { pathPrefix: '/profile' },
)
