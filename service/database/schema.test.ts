/** @jest-environment node */
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { eq, sql } from 'drizzle-orm'
import type { PgTable } from 'drizzle-orm/pg-core'
import { castMember, castMemberSeries } from '@/contract/database/cast'
import { branch, branchEpisode, episode, episodeLocalization } from '@/contract/database/episodes'
import { notificationText, notificationTextSeries } from '@/contract/database/notificationTexts'
import { branchMigration, progressResetHistory, seriesProgress } from '@/contract/database/progress'
import { visitorPushTokens } from '@/contract/database/pushes'
import { recommendationSeriesStore } from '@/contract/database/recommendations'
import { claimedReward, reward, rewardLocalization } from '@/contract/database/rewards'
import { series, seriesInsert, seriesLocalization } from '@/contract/database/series'
import { contentPromotion, seriesShelf, shelf } from '@/contract/database/shelves'
import { streakCheckinLog } from '@/contract/database/streaks'
import { tag, tagLocalization, tagSeries } from '@/contract/database/tags'
import { userDevice } from '@/contract/database/users'
import { isquelEpisodeSplitting } from '@/contract/database/videoProcessing'
import { bonusPocket, coinsPurchase, episodeUnlock } from '@/contract/database/wallet'
import { makeSchema } from '../../scripts/make-schema'
import type { Database } from './connect'
import { openDatabase } from './open'

jest.setTimeout(600_000)

let db: Database
let close: () => Promise<void>

const now = new Date()
const one = { seriesId: 1 }
const anEpisode = { ...one, number: 7, cost: 50, title: '', posterUrl: '', streamUrl: '' }
const progress = { ...one, userId: 'u', currentEpisodeId: 1, currentPosition: 0, maxEpisodeNumberReached: 1 }
const purchase = {
  userId: 'u',
  storeTransactionId: 't',
  coins: 1,
  priceString: '',
  store: '',
  purchaseDate: now,
}
const unlock = { userId: 'u', episodeId: 1, cost: 50, autoUnlocked: false }
const pocket = { userId: 'u', initialBonus: 5, source: '', coinsPurchaseId: 1, expires: now }
const checkin = { userId: 'u', checkinLocalDate: '2026-01-31', streakCountAtCheckin: 1 }
const token = { visitorId: '3f2b8c1e-58a4-4c55-9c0e-0d6c6d1f7a10', deviceId: 'd', token: 't', os: 'ios' }
const otherVisitor = '3f2b8c1e-58a4-4c55-9c0e-0d6c6d1f7a11'

beforeAll(async () => {
  ;({ db, close } = await openDatabase())
})
afterAll(() => close())

// Each test runs in a transaction that is rolled back, so that all tests start with the same rows.
beforeEach(async () => {
  await db.execute('begin')
  await db
    .insert(series)
    .values({ id: 1, title: '', coverUrl: '', summary: '', shelveOrder: '1.50', slug: 's' })
  await db.insert(branch).values([
    { ...one, id: 1, name: 'a' },
    { ...one, id: 2, name: 'b' },
  ])
  await db.insert(episode).values([
    { ...anEpisode, id: 1, number: 1 },
    { ...anEpisode, id: 2, number: 1, branchId: 1 },
  ])
  await db
    .insert(castMember)
    .values({ id: 1, firstName: 'Ann', lastName: 'Morrow', dateOfBirth: '1990-02-01' })
  await db.insert(tag).values({ id: 1, slug: 'revenge' })
  await db.insert(shelf).values({ id: 1, slug: 'new', internalName: '' })
  await db.insert(coinsPurchase).values({ ...purchase, id: 1, price: '4.990' })
  await db.insert(reward).values({ id: 1, humanReadableKey: 'r' })
})
afterEach(() => db.execute('rollback'))

const rejected: [string, () => PromiseLike<unknown>][] = [
  ['the same episode number twice without a branch', () => db.insert(episode).values([anEpisode, anEpisode])],
  [
    'the same episode number twice in one branch',
    () => db.insert(episode).values([1, 1].map((branchId) => ({ ...anEpisode, branchId }))),
  ],
  [
    'two embeddings of a series without a language',
    () => db.insert(recommendationSeriesStore).values([1, 2].map(() => ({ ...one, embeddings: [] }))),
  ],
  [
    'a second name of a tag in one language, even if the first is deleted',
    () => {
      const name = { tagId: 1, language: 'en' as const, name: '' }
      return db.insert(tagLocalization).values([{ ...name, deletedAt: now }, name])
    },
  ],
  [
    'the same tag twice on a series, even if the first is deleted',
    () =>
      db.insert(tagSeries).values([
        { ...one, tagId: 1, deletedAt: now },
        { ...one, tagId: 1 },
      ]),
  ],
  [
    'the same cast member twice in a series, even if the first is deleted',
    () => {
      const role = { ...one, castId: 1, role: '' }
      return db.insert(castMemberSeries).values([{ ...role, deletedAt: now }, role])
    },
  ],
  ['the slug of a deleted tag', () => db.insert(tag).values([{ slug: 'x', deletedAt: now }, { slug: 'x' }])],
  [
    'the same device twice for one user',
    () => db.insert(userDevice).values([1, 2].map(() => ({ userId: 'u', deviceId: 'd' }))),
  ],
  ['a second unlock of an episode of the same type', () => db.insert(episodeUnlock).values([unlock, unlock])],
  ['the same store transaction twice for one user', () => db.insert(coinsPurchase).values(purchase)],
  [
    'a second claim of a reward',
    () => db.insert(claimedReward).values([1, 2].map((coins) => ({ userId: 'u', name: 'r', coins }))),
  ],
  [
    'a second check-in on the same local date',
    () => db.insert(streakCheckinLog).values([checkin, { ...checkin, serverTimestamp: new Date(0) }]),
  ],
  [
    'a second progress row of a user in a series',
    () => db.insert(seriesProgress).values([progress, progress]),
  ],
  [
    'a second push token of a visitor',
    () => db.insert(visitorPushTokens).values([token, { ...token, deviceId: 'e', token: 'f' }]),
  ],
  [
    'a second push token of a device',
    () => db.insert(visitorPushTokens).values([token, { ...token, visitorId: otherVisitor, token: 'f' }]),
  ],
  [
    'the same push token for another device',
    () => db.insert(visitorPushTokens).values([token, { ...token, visitorId: otherVisitor, deviceId: 'e' }]),
  ],
]

const accepted: typeof rejected = [
  [
    'the same episode number in each branch and without one',
    () => db.insert(episode).values([undefined, 1, 2].map((branchId) => ({ ...anEpisode, branchId }))),
  ],
  [
    'embeddings of a series for each language and one without',
    () =>
      db
        .insert(recommendationSeriesStore)
        .values(
          [null, 'en' as const, 'de' as const].map((language) => ({ ...one, embeddings: [], language })),
        ),
  ],
  [
    'the same series twice on a shelf',
    () => db.insert(seriesShelf).values([1, 2].map((order) => ({ ...one, shelfId: 1, order }))),
  ],
  [
    'the same device for two users',
    () => db.insert(userDevice).values(['u', 'v'].map((userId) => ({ userId, deviceId: 'd' }))),
  ],
  [
    'two unlocks of an episode of different types',
    () => db.insert(episodeUnlock).values([unlock, { ...unlock, unlockType: 'countdown-elapsed' }]),
  ],
  [
    'the same store transaction for two users',
    () => db.insert(coinsPurchase).values({ ...purchase, userId: 'v' }),
  ],
  ['two bonus grants for one purchase', () => db.insert(bonusPocket).values([pocket, pocket])],
]

test.each(rejected)('rejects %s', async (_, insert) => {
  await expect(insert()).rejects.toMatchObject({ cause: { code: '23505' } })
})

test.each(accepted)('accepts %s', async (_, insert) => {
  await insert()
})

test('deletes everything that belongs to a deleted series', async () => {
  await db
    .insert(seriesLocalization)
    .values({ ...one, id: 1, language: 'de', title: '', summary: '', coverUrl: '' })
  await db.insert(episodeLocalization).values({ episodeId: 1, language: 'de' })
  await db.insert(branchEpisode).values({ branchId: 2, episodeId: 1, number: 1 })
  await db.insert(castMemberSeries).values({ ...one, castId: 1, role: '' })
  await db.insert(tagSeries).values({ ...one, tagId: 1 })
  await db.insert(seriesShelf).values({ ...one, shelfId: 1, order: 1 })
  const promotion = { userType: 'new-users', platformType: 'mobile', order: 1 } as const
  await db.insert(contentPromotion).values({ ...one, ...promotion })
  await db
    .insert(notificationText)
    .values({ id: 1, content: '', language: 'de', group: 1, notificationType: 'body' })
  await db.insert(notificationTextSeries).values([
    { notificationTextId: 1, ...one },
    { notificationTextId: 1, seriesLocalizationId: 1 },
  ])

  await db.delete(series)

  const dependents: PgTable[] = [
    seriesLocalization,
    branch,
    episode,
    episodeLocalization,
    branchEpisode,
    castMemberSeries,
    tagSeries,
    seriesShelf,
    contentPromotion,
    notificationTextSeries,
  ]
  expect(await Promise.all(dependents.map((table) => db.$count(table)))).toEqual(dependents.map(() => 0))
  expect(await db.$count(notificationText)).toBe(1)
})

test('deletes the episodes of a deleted branch, but not the settings for splitting its video', async () => {
  await db.insert(episodeLocalization).values({ episodeId: 2, language: 'de' })
  await db.insert(branchEpisode).values({ branchId: 1, episodeId: 1, number: 1 })
  await db.insert(isquelEpisodeSplitting).values({ ...one, branchId: 1 })

  await db.delete(branch).where(eq(branch.id, 1))

  expect(await db.select({ id: episode.id }).from(episode)).toEqual([{ id: 1 }])
  expect(await db.$count(episodeLocalization)).toBe(0)
  expect(await db.$count(branchEpisode)).toBe(0)
  expect(await db.select().from(isquelEpisodeSplitting)).toMatchObject([{ branchId: null }])
})

const migration = { previousEpisodeId: 1, nextEpisodeId: 2, nextBranchId: 1, nextBranchName: 'a', source: '' }
const reset = { resetFrom: 9, resetTo: 1, reason: 'by-customer-support' } as const
const rejectedDeletions: [string, () => PromiseLike<unknown>, PgTable][] = [
  ["a series with a viewer's progress", () => db.insert(seriesProgress).values(progress), series],
  [
    'a series with a branch migration',
    () => db.insert(branchMigration).values({ ...one, ...migration, userId: 'u', seriesSlug: 's' }),
    series,
  ],
  [
    'a series with a progress reset',
    () => db.insert(progressResetHistory).values({ ...one, ...reset, userId: 'u' }),
    series,
  ],
  ["an episode with a viewer's progress", () => db.insert(seriesProgress).values(progress), episode],
  [
    "a branch with a viewer's progress",
    () => db.insert(seriesProgress).values({ ...progress, currentEpisodeId: 2 }),
    branch,
  ],
]
test.each(rejectedDeletions)('rejects the deletion of %s', async (_, refer, table) => {
  await refer()
  await expect(db.delete(table)).rejects.toMatchObject({ cause: { code: '23503' } })
})

test('deletes the bonus of a deleted purchase, and the texts of a deleted reward', async () => {
  await db.insert(bonusPocket).values([pocket, { ...pocket, coinsPurchaseId: null }])
  await db.insert(rewardLocalization).values({ rewardId: 1, language: 'en' })
  await db.delete(coinsPurchase)
  await db.delete(reward)
  expect(await db.select().from(bonusPocket)).toMatchObject([{ coinsPurchaseId: null }])
  expect(await db.$count(rewardLocalization)).toBe(0)
})

test('fills missing columns with defaults, and returns decimals and dates as strings', async () => {
  const [localization] = await db
    .insert(rewardLocalization)
    .values({ rewardId: 1, language: 'en' })
    .returning()
  expect(Object.values(localization?.content ?? {})).toEqual(Array(8).fill(''))
  expect(localization?.linkParametersDelimiter).toBe('?')
  expect(await db.select().from(shelf)).toMatchObject([{ titleTranslations: {} }])
  expect(await db.select().from(reward)).toMatchObject([{ bonusExpires: 604_800_000 }])
  expect(await db.select().from(coinsPurchase)).toMatchObject([{ id: 1, price: '4.990', purchaseDate: now }])
  expect(await db.select().from(castMember)).toMatchObject([{ dateOfBirth: '1990-02-01' }])
})

test('requires five fields for a new series', () => {
  const required = Object.entries(seriesInsert.shape).filter(
    ([, field]) => !field.safeParse(undefined).success,
  )
  expect(required.map(([name]) => name)).toEqual(['title', 'coverUrl', 'summary', 'shelveOrder', 'slug'])
})

test('uses the index to search for a part of a full name', async () => {
  const search = sql`select id from ${castMember}
    where lower(${castMember.firstName} || ' ' || ${castMember.lastName}) like '%nn morr%'`
  expect((await db.execute(search)).rows).toEqual([{ id: 1 }])
  // Without this setting, PostgreSQL wouldn't use the index, because the table has a single row.
  await db.execute('set local enable_seqscan = off')
  const plan = await db.execute(sql`explain ${search}`)
  expect(JSON.stringify(plan.rows)).toContain('cast_member_name_trgm_idx')
})

test('schema.sql matches the tables (if not, run "npm run schema")', async () => {
  expect(readFileSync(join(__dirname, 'schema.sql'), 'utf8')).toBe(await makeSchema())
})
