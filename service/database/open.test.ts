/** @jest-environment node */
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { sql } from 'drizzle-orm'
import { branch, episode } from '@/contract/database/episodes'
import { seriesProgress } from '@/contract/database/progress'
import { series } from '@/contract/database/series'
import { tag } from '@/contract/database/tags'
import { bonusPocket, coinsBalance, coinsPurchase, episodeUnlock } from '@/contract/database/wallet'
import type { Database } from './connect'
import { copyViewerData } from './copyViewerData'
import { openDatabase } from './open'

jest.setTimeout(600_000)

const now = new Date()
const purchase = {
  userId: 'u',
  storeTransactionId: 't',
  coins: 1,
  priceString: '',
  store: '',
  purchaseDate: now,
}

test('replaces a stored database if the schema has changed, and leaves it unchanged if that fails', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'database-'))
  const versionFile = join(folder, 'version')
  const withStored = async <T>(act: (stored: Database) => Promise<T>) => {
    const stored = await openDatabase(folder)
    const result = await act(stored.db)
    await stored.close()
    return result
  }
  const warn = jest.spyOn(console, 'warn').mockImplementation()
  try {
    await withStored(async (stored) => {
      await stored.insert(tag).values({ slug: 'revenge' })
      await stored.insert(coinsBalance).values({ userId: 'u', coins: 70 })
      await stored.execute(sql`alter table ${coinsBalance} add column removed int, alter coins drop default,
          alter coins type text using 'seventy'`)
    })
    const version = readFileSync(versionFile)
    writeFileSync(versionFile, 'another version')
    await expect(openDatabase(folder)).rejects.toThrow(/could not be copied.*seventy/)

    writeFileSync(versionFile, version)
    await withStored(async (stored) => {
      expect(await stored.$count(tag)).toBe(1)
      await stored.execute(sql`alter table ${coinsBalance} alter coins type int using 70`)
    })
    writeFileSync(versionFile, 'another version')
    expect(warn).not.toHaveBeenCalled()
    const rows = await withStored((stored) =>
      Promise.all([stored.$count(tag), stored.select().from(coinsBalance)]),
    )
    expect(rows).toMatchObject([0, [{ userId: 'u', coins: 70 }]])
    expect(warn).toHaveBeenCalledTimes(1)
  } finally {
    rmSync(folder, { recursive: true })
  }
})

test('keeps progress and unlocked episodes if series and episodes get other ids', async () => {
  const insertCatalogue = async (catalogue: Database, slugs: string[]) => {
    const text = { title: '', coverUrl: '', summary: '', shelveOrder: '1' }
    await catalogue.insert(series).values(slugs.map((slug) => ({ ...text, slug })))
    const episodes = slugs.map((slug, index) => ({
      seriesId: index + 1,
      number: 7,
      cost: 50,
      title: '',
      posterUrl: '',
      streamUrl: '',
      verticalStreamId: `${slug}/1`,
    }))
    await catalogue
      .insert(branch)
      .values(slugs.map((_, index) => ({ seriesId: index + 1, name: 'original' })))
    await catalogue.insert(episode).values(episodes)
  }
  const [old, next] = await Promise.all([openDatabase(), openDatabase()])
  await insertCatalogue(old.db, ['removed', 'moonbound'])
  await insertCatalogue(next.db, ['new', 'newer', 'moonbound'])
  await old.db.execute('drop table crm_event')
  const progress = { userId: 'u', currentPosition: 5, maxEpisodeNumberReached: 1 }
  await old.db
    .insert(seriesProgress)
    .values([1, 2].map((id) => ({ ...progress, seriesId: id, branchId: id, currentEpisodeId: id })))
  await old.db
    .insert(episodeUnlock)
    .values([1, 2].map((episodeId) => ({ userId: 'u', episodeId, cost: 50, autoUnlocked: false })))
  await old.db.insert(coinsPurchase).values({ ...purchase, id: 9, metadata: { note: 'a \\ and a "\n"' } })
  await old.db
    .insert(bonusPocket)
    .values({ userId: 'u', initialBonus: 5, source: '', coinsPurchaseId: 9, expires: now })

  await copyViewerData(old.db.$client, next.db.$client)

  expect(await next.db.select().from(seriesProgress)).toMatchObject([
    { seriesId: 3, branchId: 3, currentEpisodeId: 3, currentPosition: 5 },
  ])
  expect(await next.db.select().from(episodeUnlock)).toMatchObject([{ episodeId: 3 }])
  const [copied] = await next.db.select().from(coinsPurchase)
  expect(copied).toEqual((await old.db.select().from(coinsPurchase))[0])
  expect(await next.db.select().from(bonusPocket)).toMatchObject([{ coinsPurchaseId: 9, expires: now }])
  const later = await next.db
    .insert(coinsPurchase)
    .values({ ...purchase, userId: 'v' })
    .returning()
  expect(later).toMatchObject([{ id: 10 }])
  await Promise.all([old.close(), next.close()])
})
