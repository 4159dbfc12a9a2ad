import { c } from '../builder'
import { listOf, number, object, optional, withDefault } from '../readers'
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
          object({
            purchaseHistory: listOf(
              object<PurchaseHistoryEntry>({
                coins: number,
                metadata: optional(object<NonNullable<PurchaseHistoryEntry['metadata']>>({})),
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
          object({
            bonusHistory: listOf(
              object<BonusHistoryEntry>({ initialBonus: number, redeemedBonus: withDefault(number, 0) }),
            ),
          }),
        ),
      },
    },
  },
  { pathPrefix: '/purchase' },
)
