import type { PGlite } from '@electric-sql/pglite'
import { getTableConfig, type PgTable } from 'drizzle-orm/pg-core'
import { viewerTables } from './viewerTables'

/**
 * Queries for the ids and names of the seed's rows, by the ending of the columns that contain these ids. A new seed
 * changes the ids, but not the names.
 */
const catalogueNames = {
  series_id: 'select id, slug as name from morvelatv.series',
  branch_id: `select branch.id, slug || '/' || name as name
    from morvelatv.branch join morvelatv.series on series.id = series_id`,
  episode_id: 'select id, vertical_stream_id as name from morvelatv.episode',
}

interface Column {
  name: string
  isRequired: boolean
  /** The name of the sequence, if this is an auto-increment column. */
  sequence: string | null
}

const listColumns = async (client: PGlite, table: string) =>
  (
    await client.query<Column>(
      `select quote_ident(attname) as name, attnotnull as "isRequired", pg_get_serial_sequence($1, attname) as sequence
       from pg_attribute where attrelid = to_regclass($1) and attnum > 0 and not attisdropped`,
      [table],
    )
  ).rows

/** Fills the temporary table `new_ids` with the old and the new id of each series, branch and episode. */
async function mapIds(from: PGlite, to: PGlite) {
  await to.exec('create temp table new_ids (kind text, old_id int, new_id int, primary key (kind, old_id))')
  for (const [kind, query] of Object.entries(catalogueNames)) {
    const { rows } = await from.query(query)
    await to.query(
      `insert into new_ids select $1, old.id, new.id
       from json_to_recordset($2) as old (id int, name text) join (${query}) as new using (name)`,
      [kind, JSON.stringify(rows)],
    )
  }
}

async function copyRows(from: PGlite, to: PGlite, table: string) {
  const oldColumns = new Set((await listColumns(from, table)).map(({ name }) => name))
  const columns = (await listColumns(to, table)).filter(({ name }) => oldColumns.has(name))
  if (columns.length === 0) return
  const { blob } = await from.query(`copy (select row_to_json(old) from ${table} as old) to '/dev/blob'`)
  // PGlite returns no blob if the table is empty.
  if (!blob) return

  await to.exec('create temp table old_rows (old_row json)')
  await to.query("copy old_rows from '/dev/blob'", [], { blob })
  const values = columns.map(({ name, isRequired }) => {
    const kind = Object.keys(catalogueNames).find((ending) => name.endsWith(ending))
    const value = kind
      ? `(select new_id from new_ids where kind = '${kind}' and old_id = old.${name})`
      : `old.${name}`
    return { name, value, isMissing: kind && isRequired && `${value} is null` }
  })
  // Skip rows about a series or an episode that the new catalogue doesn't have.
  const missing = values.flatMap(({ isMissing }) => isMissing || [])
  await to.query(
    `insert into ${table} (${values.map(({ name }) => name)}) select ${values.map(({ value }) => value)}
     from old_rows, json_populate_record(null::${table}, old_row) as old
     where not (${missing.join(' or ') || 'false'})`,
  )
  await to.exec('drop table old_rows')
  for (const { name, sequence } of columns) {
    if (sequence) await to.query(`select setval($1, max(${name})) from ${table}`, [sequence])
  }
}

const getSqlName = (table: PgTable) => {
  const { schema = 'public', name } = getTableConfig(table)
  return `"${schema}"."${name}"`
}

/** Copies the data of all viewers into a new database, whose columns and series may differ. */
export async function copyViewerData(from: PGlite, to: PGlite) {
  await mapIds(from, to)
  for (const { table } of viewerTables) await copyRows(from, to, getSqlName(table))
}
