import { c } from '../builder'
import type { BonusHistoryEntry, PurchaseHistoryEntry } from '../records/wallet'
import { userQuery } from '../values'

export const purchaseRouter = c.router(
  {
    purchaseHistory: {
      summary: 'Get purchase history for user',
      method: 'GET',
      path: '/purchase-history',
      query: () => userQuery,
      responses: { 200: c.type<{ purchaseHistory: PurchaseHistoryEntry[] }>() },
    },
    bonusHistory: {
      summary: 'Get bonus history for user',
      method: 'GET',
      path: '/bonus-history',
      query: () => userQuery,
      responses: { 200: c.type<{ bonusHistory: BonusHistoryEntry[] }>() },
    },
  },
  { pathPrefix: '/purchase' },
)
