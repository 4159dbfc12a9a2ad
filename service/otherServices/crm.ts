import { eq, sql } from 'drizzle-orm'
import { bigserial, boolean, jsonb, pgTable, text } from 'drizzle-orm/pg-core'
import type { DatabaseOrTransaction } from '../database/connect'

export const crmProfile = pgTable('crm_profile', {
  userId: text('user_id').primaryKey(),
  fields: jsonb().$type<Record<string, unknown>>().default({}).notNull(),
  /** Null if the viewer hasn't chosen yet. */
  wantsMarketingMails: boolean('wants_marketing_mails'),
})

export const crmEvent = pgTable('crm_event', {
  id: bigserial({ mode: 'number' }).primaryKey(),
  userId: text('user_id').notNull(),
  event: jsonb().$type<{ eventName: string }>().notNull(),
})

export const trackEvent = (db: DatabaseOrTransaction, userId: string, event: { eventName: string }) =>
  db.insert(crmEvent).values({ userId, event })

/** Changes the given fields of a viewer's profile, and keeps all others. */
export const updateProfile = (db: DatabaseOrTransaction, userId: string, fields: Record<string, unknown>) =>
  db
    .insert(crmProfile)
    .values({ userId, fields })
    .onConflictDoUpdate({
      target: crmProfile.userId,
      set: { fields: sql`${crmProfile.fields} || excluded.fields` },
    })

export const chooseMarketingMails = (
  db: DatabaseOrTransaction,
  userId: string,
  { subscribe, onlyForNew = false }: { subscribe: boolean; onlyForNew?: boolean },
) =>
  db
    .insert(crmProfile)
    .values({ userId, wantsMarketingMails: subscribe })
    .onConflictDoUpdate({
      target: crmProfile.userId,
      set: { wantsMarketingMails: subscribe },
      setWhere: onlyForNew ? sql`${crmProfile.wantsMarketingMails} is null` : undefined,
    })

export async function findMarketingStatus(db: DatabaseOrTransaction, userId: string) {
  const [profile] = await db.select().from(crmProfile).where(eq(crmProfile.userId, userId))
  if (typeof profile?.wantsMarketingMails !== 'boolean') return 'empty'
  return profile.wantsMarketingMails ? 'yes' : 'no'
}
