import { c } from '../builder'
import { number, or, record } from '../readers'
import type { WalletBalance } from '../records/wallet'

export const profileRouter = c.router(
  {
    wallet: {
      summary: 'Gets wallet information',
      method: 'GET',
      path: '/wallet',
      responses: {
        200: c.type<WalletBalance>(record({ coinsBalance: or(number, 0), bonus: or(number, 0) })),
      },
    },
  },
  { pathPrefix: '/profile' },
)
