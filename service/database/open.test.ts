/** @jest-environment node */
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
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
import { bonusPocket, coinsBalance, coinsPurchase, episodeUnlock } from '@/contract/database/wallet'
import { makeSchema } from '../../scripts/make-schema'
import { carryOver } from './carryOver'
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

// Each case starts with one series of two branches, one episode outside them and one in the first, and what may
// hang on a series, and leaves nothing behind.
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

const deleted = now
const rejected: [string, () => PromiseLike<unknown>][] = [
  ['an episode number twice outside the branches', () => db.insert(episode).values([anEpisode, anEpisode])],
  [
    'an episode number twice in one branch',
    () => db.insert(episode).values([1, 1].map((branchId) => ({ ...anEpisode, branchId }))),
  ],
  [
    'two embeddings of a series without language',
    () => db.insert(recommendationSeriesStore).values([1, 2].map(() => ({ ...one, embeddings: [] }))),
  ],
  [
    'a tag name twice in a language, though the first is deleted',
    () => {
      const name = { tagId: 1, language: 'en' as const, name: '' }
      return db.insert(tagLocalization).values([{ ...name, deletedAt: deleted }, name])
    },
  ],
  [
    'a tag twice on a series, though the first is deleted',
    () =>
      db.insert(tagSeries).values([
        { ...one, tagId: 1, deletedAt: deleted },
        { ...one, tagId: 1 },
      ]),
  ],
  [
    'a person twice in a series, though the first is deleted',
    () => {
      const role = { ...one, castId: 1, role: '' }
      return db.insert(castMemberSeries).values([{ ...role, deletedAt: deleted }, role])
    },
  ],
  [
    'the slug of a deleted tag',
    () => db.insert(tag).values([{ slug: 'x', deletedAt: deleted }, { slug: 'x' }]),
  ],
  [
    'a device twice for one user',
    () => db.insert(userDevice).values([1, 2].map(() => ({ userId: 'u', deviceId: 'd' }))),
  ],
  ['an unlock twice in one way', () => db.insert(episodeUnlock).values([unlock, unlock])],
  ["a user's store transaction twice", () => db.insert(coinsPurchase).values(purchase)],
  [
    'a reward claimed twice',
    () => db.insert(claimedReward).values([1, 2].map((coins) => ({ userId: 'u', name: 'r', coins }))),
  ],
  [
    'a second check-in on one local date',
    () => db.insert(streakCheckinLog).values([checkin, { ...checkin, serverTimestamp: new Date(0) }]),
  ],
  ["a user's progress twice in a series", () => db.insert(seriesProgress).values([progress, progress])],
  [
    'a push token of a known visitor',
    () => db.insert(visitorPushTokens).values([token, { ...token, deviceId: 'e', token: 'f' }]),
  ],
  [
    'a push token of a known device',
    () => db.insert(visitorPushTokens).values([token, { ...token, visitorId: otherVisitor, token: 'f' }]),
  ],
  [
    'a known push token',
    () => db.insert(visitorPushTokens).values([token, { ...token, visitorId: otherVisitor, deviceId: 'e' }]),
  ],
]

const accepted: typeof rejected = [
  [
    'an episode number outside the branches and in each',
    () => db.insert(episode).values([undefined, 1, 2].map((branchId) => ({ ...anEpisode, branchId }))),
  ],
  [
    'embeddings of a series without language and in two',
    () =>
      db
        .insert(recommendationSeriesStore)
        .values(
          [null, 'en' as const, 'de' as const].map((language) => ({ ...one, embeddings: [], language })),
        ),
  ],
  [
    'a series twice on a shelf',
    () => db.insert(seriesShelf).values([1, 2].map((order) => ({ ...one, shelfId: 1, order }))),
  ],
  [
    'a device under two users',
    () => db.insert(userDevice).values(['u', 'v'].map((userId) => ({ userId, deviceId: 'd' }))),
  ],
  [
    'an unlock in two ways',
    () => db.insert(episodeUnlock).values([unlock, { ...unlock, unlockType: 'countdown-elapsed' }]),
  ],
  [
    'a store transaction under two users',
    () => db.insert(coinsPurchase).values({ ...purchase, userId: 'v' }),
  ],
  ['two bonus pockets of one purchase', () => db.insert(bonusPocket).values([pocket, pocket])],
]

test.each(rejected)('rejects %s', async (_, insert) => {
  await expect(insert()).rejects.toMatchObject({ cause: { code: '23505' } })
})

test.each(accepted)('accepts %s', async (_, insert) => {
  await insert()
})

test('a deleted series takes along all that belongs to it', async () => {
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

test('a deleted branch takes along its episodes and leaves the settings of the video cutter', async () => {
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
const refusedDeletes: [string, () => PromiseLike<unknown>, PgTable][] = [
  ['a series that somebody watches', () => db.insert(seriesProgress).values(progress), series],
  [
    'a series in which somebody changed branches',
    () => db.insert(branchMigration).values({ ...one, ...migration, userId: 'u', seriesSlug: 's' }),
    series,
  ],
  [
    'a series in which somebody was set back',
    () => db.insert(progressResetHistory).values({ ...one, ...reset, userId: 'u' }),
    series,
  ],
  ['an episode that somebody watches', () => db.insert(seriesProgress).values(progress), episode],
  [
    'a branch of which somebody watches an episode',
    () => db.insert(seriesProgress).values({ ...progress, currentEpisodeId: 2 }),
    branch,
  ],
]
test.each(refusedDeletes)('refuses to delete %s', async (_, refer, table) => {
  await refer()
  await expect(db.delete(table)).rejects.toMatchObject({ cause: { code: '23503' } })
})

test('a deleted purchase takes along its bonus, a deleted reward its texts', async () => {
  await db.insert(bonusPocket).values([pocket, { ...pocket, coinsPurchaseId: null }])
  await db.insert(rewardLocalization).values({ rewardId: 1, language: 'en' })
  await db.delete(coinsPurchase)
  await db.delete(reward)
  expect(await db.select().from(bonusPocket)).toMatchObject([{ coinsPurchaseId: null }])
  expect(await db.$count(rewardLocalization)).toBe(0)
})

test('columns left out take their defaults; decimals and dates are text', async () => {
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

test('a new series needs five fields', () => {
  const needed = Object.entries(seriesInsert.shape).filter(([, field]) => !field.safeParse(undefined).success)
  expect(needed.map(([name]) => name)).toEqual(['title', 'coverUrl', 'summary', 'shelveOrder', 'slug'])
})

test('a search for part of a full name uses the index', async () => {
  const search = sql`select id from ${castMember}
    where lower(${castMember.firstName} || ' ' || ${castMember.lastName}) like '%nn morr%'`
  expect((await db.execute(search)).rows).toEqual([{ id: 1 }])
  // With a single row the planner would read the table.
  await db.execute('set local enable_seqscan = off')
  const plan = await db.execute(sql`explain ${search}`)
  expect(JSON.stringify(plan.rows)).toContain('cast_member_name_trgm_idx')
})

test('the stored SQL is that of the tables: "npm run schema" writes it anew', async () => {
  expect(readFileSync(join(__dirname, 'schema.sql'), 'utf8')).toBe(await makeSchema())
})

test('a stored database gives way to a new one when tables or seed change, and stays as it is until that worked', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'database-'))
  const versionFile = join(folder, 'version')
  const use = async <T>(act: (stored: Database) => Promise<T>) => {
    const stored = await openDatabase(folder)
    const result = await act(stored.db)
    await stored.close()
    return result
  }
  const told = jest.spyOn(console, 'warn').mockImplementation()
  try {
    await use(async (stored) => {
      await stored.insert(tag).values({ slug: 'kept' })
      await stored.insert(coinsBalance).values({ userId: 'u', coins: 70 })
      await stored.execute(sql`alter table ${coinsBalance} add column forgotten int, alter coins drop default,
          alter coins type text using 'seventy'`)
    })
    const version = readFileSync(versionFile)
    writeFileSync(versionFile, 'of other tables')
    await expect(openDatabase(folder)).rejects.toThrow(/could not be taken over.*seventy/)

    writeFileSync(versionFile, version)
    await use(async (stored) => {
      expect(await stored.$count(tag)).toBe(1)
      await stored.execute(sql`alter table ${coinsBalance} alter coins type int using 70`)
    })
    writeFileSync(versionFile, 'of other tables')
    expect(told).not.toHaveBeenCalled()
    const kept = await use((stored) => Promise.all([stored.$count(tag), stored.select().from(coinsBalance)]))
    expect(kept).toMatchObject([0, [{ userId: 'u', coins: 70 }]])
    expect(told).toHaveBeenCalledTimes(1)
  } finally {
    rmSync(folder, { recursive: true })
  }
})

test('viewers find their place and their episodes again where a new catalogue counts otherwise', async () => {
  const fill = async (catalogue: Database, slugs: string[]) => {
    const text = { title: '', coverUrl: '', summary: '', shelveOrder: '1' }
    await catalogue.insert(series).values(slugs.map((slug) => ({ ...text, slug })))
    const all = slugs.map((slug, index) => ({
      ...anEpisode,
      seriesId: index + 1,
      verticalStreamId: `${slug}/1`,
    }))
    await catalogue
      .insert(branch)
      .values(slugs.map((_, index) => ({ seriesId: index + 1, name: 'original' })))
    await catalogue.insert(episode).values(all)
  }
  const [earlier, next] = await Promise.all([openDatabase(), openDatabase()])
  await fill(earlier.db, ['gone', 'kept'])
  await fill(next.db, ['new', 'newer', 'kept'])
  await earlier.db.execute('drop table crm_event')
  const place = { userId: 'u', currentPosition: 5, maxEpisodeNumberReached: 1 }
  await earlier.db
    .insert(seriesProgress)
    .values([1, 2].map((id) => ({ ...place, seriesId: id, branchId: id, currentEpisodeId: id })))
  await earlier.db.insert(episodeUnlock).values([1, 2].map((episodeId) => ({ ...unlock, episodeId })))
  await earlier.db.insert(coinsPurchase).values({ ...purchase, id: 9, metadata: { note: 'a \\ and a "\n"' } })
  await earlier.db.insert(bonusPocket).values({ ...pocket, coinsPurchaseId: 9 })

  await carryOver(earlier.db.$client, next.db.$client)

  expect(await next.db.select().from(seriesProgress)).toMatchObject([
    { seriesId: 3, branchId: 3, currentEpisodeId: 3, currentPosition: 5 },
  ])
  expect(await next.db.select().from(episodeUnlock)).toMatchObject([{ episodeId: 3 }])
  const [kept] = await next.db.select().from(coinsPurchase)
  expect(kept).toEqual((await earlier.db.select().from(coinsPurchase))[0])
  expect(await next.db.select().from(bonusPocket)).toMatchObject([{ coinsPurchaseId: 9, expires: now }])
  const more = await next.db
    .insert(coinsPurchase)
    .values({ ...purchase, userId: 'v' })
    .returning()
  expect(more).toMatchObject([{ id: 10 }])
  await Promise.all([earlier.close(), next.close()])
})
