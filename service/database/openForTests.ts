import { seed } from '../seed/insert'
import { loadCatalogue } from '../series/catalogue'
import { openDatabase } from './open'

/** Opens a seeded database in memory. */
export async function openForTests() {
  const { db, close } = await openDatabase(undefined, seed)
  const catalogue = await loadCatalogue(db, (path) => `http://service${path}`)
  const findSeries = (slug: string) => {
    const series = catalogue.bySlug.get(slug)
    if (!series) throw new Error(`No series ${slug}`)
    return series
  }
  return { db, close, catalogue, findSeries }
}
export type TestDatabase = Awaited<ReturnType<typeof openForTests>>
