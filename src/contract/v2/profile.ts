import { c } from '../builder'
import { number, object, withDefault } from '../readers'
import type { WalletBalance } from '../records/wallet'

export const profileRouter = c.router(
  {
    wallet: {
      summary: 'Gets wallet information',
      method: 'GET',
      path: '/wallet',
      responses: {
        200: c.type<WalletBalance>(
          object({ coinsBalance: withDefault(number, 0), bonus: withDefault(number, 0) }),
        ),
      },
    },
  },
  { pathPrefix: '/profile' },
)
