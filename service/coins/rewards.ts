import { and, asc, eq, exists, not, or } from 'drizzle-orm'
import { claimedReward, reward, rewardLocalization } from '@/contract/database/rewards'
import { coinsPurchase } from '@/contract/database/wallet'
import type { LanguageCode } from '@/contract/languageCodes'
import type { RewardClaimResult, RewardEntry } from '@/contract/records/rewards'
import type { Database, DatabaseOrTransaction } from '../database/connect'
import { addBonus, addCoins } from './wallet'

interface Claimant {
  db: Database
  userId: string
  language: LanguageCode
}

const textsIn = (language: LanguageCode) =>
  and(
    eq(rewardLocalization.rewardId, reward.id),
    eq(rewardLocalization.language, language),
    eq(rewardLocalization.isActive, true),
  )

/** Returns all rewards that have texts in the language. Relative links are resolved against `url`. */
export async function listRewards({ db, userId, language, url }: Claimant & { url: string }) {
  const rows = await db
    .select({ reward, texts: rewardLocalization, claimId: claimedReward.id })
    .from(reward)
    .innerJoin(rewardLocalization, textsIn(language))
    .leftJoin(
      claimedReward,
      and(eq(claimedReward.name, reward.humanReadableKey), eq(claimedReward.userId, userId)),
    )
    .orderBy(asc(reward.id))
  return rows.map(
    ({ reward: { humanReadableKey, coins, bonus, autoClaim, icon }, texts, claimId }): RewardEntry => ({
      id: humanReadableKey,
      coins,
      bonus,
      claimed: claimId !== null,
      autoClaim,
      logo: icon ?? '',
      link: new URL(texts.baseLink ?? '/', url).href,
      content: {
        headline: texts.headline ?? '',
        actionName: texts.actionName ?? '',
        disabledActionName: texts.disabledActionName ?? '',
        afterClaimMessageTitle: texts.content.after_claim_title || undefined,
        afterClaimMessageBody: texts.content.after_claim_body || undefined,
      },
    }),
  )
}

interface Grant {
  name: string
  coins: number
  bonus?: number
  bonusLastsMs?: number
  /** Stored in the purchase history. `redeemEmailToken` uses it to reward each e-mail address only once. */
  transactionId?: string
}

/** Adds the coins of a reward to the wallet and to the history. Returns false if the viewer already has the reward. */
export async function grantReward(
  { db, now, userId }: { db: DatabaseOrTransaction; now: Date; userId: string },
  { name, coins, bonus = 0, bonusLastsMs = 0, transactionId }: Grant,
) {
  const [claim] = await db
    .insert(claimedReward)
    .values({ userId, name, coins, bonus, claimedAt: now })
    .onConflictDoNothing()
    .returning()
  if (!claim) return false
  if (coins) {
    await addCoins({ db, now, userId }, coins)
    await db.insert(coinsPurchase).values({
      userId,
      storeTransactionId: transactionId ?? `reward-${claim.id}`,
      coins,
      priceString: '',
      store: 'reward',
      purchaseDate: now,
    })
  }
  if (bonus) await addBonus({ db, now, userId }, { bonus, lastsMs: bonusLastsMs, source: name })
  return true
}

/** Claims a reward. Returns undefined if there is none with that name, or if viewers only get it after a task. */
export const claimReward = ({
  db: database,
  userId,
  language,
  now,
  name,
}: Claimant & { now: Date; name: string }) =>
  database.transaction(async (db): Promise<RewardClaimResult | undefined> => {
    // The app also lists rewards for tasks, such as a phone call. These don't have `autoClaim`.
    const isListed = exists(
      db
        .select()
        .from(rewardLocalization)
        .where(and(eq(rewardLocalization.rewardId, reward.id), eq(rewardLocalization.isActive, true))),
    )
    const [found] = await db
      .select()
      .from(reward)
      .leftJoin(rewardLocalization, textsIn(language))
      .where(and(eq(reward.humanReadableKey, name), or(eq(reward.autoClaim, true), not(isListed))))
    if (!found) return undefined
    const { coins, bonus, bonusExpires: bonusLastsMs } = found.reward
    const texts = found.reward_localization?.content
    const isGranted = await grantReward({ db, now, userId }, { name, coins, bonus, bonusLastsMs })
    const event = isGranted ? 'after' : 'unavailable'
    return {
      // If this is 0, the app shows that the reward was already claimed.
      coinsAdded: isGranted ? coins + bonus : 0,
      content: {
        title: texts?.[`${event}_claim_title`] ?? '',
        body: texts?.[`${event}_claim_body`] ?? '',
        graphic: texts?.[`${event}_claim_graphic_url`] ?? '',
        cta: texts?.[`${event}_claim_cta`] ?? '',
      },
    }
  })

/** Lets a tester claim all rewards again. The coins stay in the wallet. */
export const clearClaims = (db: Database, userId: string) =>
  db.delete(claimedReward).where(eq(claimedReward.userId, userId))
