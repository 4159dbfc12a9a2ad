import { c } from '../builder'
import { listOf, number, optional, or, record } from '../readers'
import type { BonusHistoryEntry, PurchaseHistoryEntry } from '../records/wallet'
import { userQuery } from '../values'

export const purchaseRouter = c.router(
  {
    purchaseHistory: {
      summary: 'Get purchase history for user',
      method: 'GET',
      path: '/purchase-history',
      query: () => userQuery,
      responses: {
        200: c.type<{ purchaseHistory: PurchaseHistoryEntry[] }>(
          record({
            purchaseHistory: listOf(
              record<PurchaseHistoryEntry>({
                coins: number,
                metadata: optional(record<NonNullable<PurchaseHistoryEntry['metadata']>>({})),
              }),
            ),
          }),
        ),
      },
    },
    bonusHistory: {
      summary: 'Get bonus history for user',
      method: 'GET',
      path: '/bonus-history',
      query: () => userQuery,
      responses: {
        200: c.type<{ bonusHistory: BonusHistoryEntry[] }>(
          record({
            bonusHistory: listOf(
              record<BonusHistoryEntry>({ initialBonus: number, redeemedBonus: or(number, 0) }),
            ),
          }),
        ),
      },
    },
  },
  { pathPrefix: '/purchase' },
)
