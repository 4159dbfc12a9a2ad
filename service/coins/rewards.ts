import { and, asc, eq } from 'drizzle-orm'
import { claimedReward, reward, rewardLocalization } from '@/contract/database/rewards'
import { coinsPurchase } from '@/contract/database/wallet'
import type { LanguageCode } from '@/contract/languageCodes'
import type { RewardClaimResult, RewardEntry } from '@/contract/records/rewards'
import type { Database } from '../database/open'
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

/** What is offered in a language, claimed or not; links within the service start at its address. */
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

/** Grants a reward once; undefined when there is none of that name. */
export const claimReward = ({
  db: database,
  userId,
  language,
  now,
  name,
}: Claimant & { now: Date; name: string }) =>
  database.transaction(async (db): Promise<RewardClaimResult | undefined> => {
    const [found] = await db
      .select()
      .from(reward)
      .leftJoin(rewardLocalization, textsIn(language))
      .where(eq(reward.humanReadableKey, name))
    if (!found) return undefined
    const { coins, bonus, bonusExpires } = found.reward
    const texts = found.reward_localization?.content
    const [claim] = await db
      .insert(claimedReward)
      .values({ userId, name, coins, bonus, claimedAt: now })
      .onConflictDoNothing()
      .returning()
    if (!claim) {
      return {
        coinsAdded: 0,
        content: {
          title: texts?.unavailable_claim_title ?? '',
          body: texts?.unavailable_claim_body ?? '',
          graphic: texts?.unavailable_claim_graphic_url ?? '',
          cta: texts?.unavailable_claim_cta ?? '',
        },
      }
    }
    if (coins) {
      await addCoins({ db, now, userId }, coins)
      await db.insert(coinsPurchase).values({
        userId,
        storeTransactionId: `reward-${claim.id}`,
        coins,
        priceString: '',
        store: 'reward',
        purchaseDate: now,
      })
    }
    if (bonus) await addBonus({ db, now, userId }, { bonus, lastsMs: bonusExpires, source: name })
    return {
      // The app takes 0 for a claim that brought nothing.
      coinsAdded: coins + bonus,
      content: {
        title: texts?.after_claim_title ?? '',
        body: texts?.after_claim_body ?? '',
        graphic: texts?.after_claim_graphic_url ?? '',
        cta: texts?.after_claim_cta ?? '',
      },
    }
  })

/** Lets a tester claim everything again. What was granted stays. */
export const forgetClaims = (db: Database, userId: string) =>
  db.delete(claimedReward).where(eq(claimedReward.userId, userId))
