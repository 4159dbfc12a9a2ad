import type { PGlite } from '@electric-sql/pglite'
import { getTableConfig, type PgTable } from 'drizzle-orm/pg-core'
import { viewerTables } from '../viewerTables'

/** Another seed numbers its rows anew. By the ends of the columns that refer to them: what names a row in both. */
const catalogueNames = {
  series_id: 'select id, slug as name from morvelatv.series',
  branch_id: `select branch.id, slug || '/' || name as name
    from morvelatv.branch join morvelatv.series on series.id = series_id`,
  episode_id: 'select id, vertical_stream_id as name from morvelatv.episode',
}

interface Column {
  name: string
  isNeeded: boolean
  /** Of the numbers that the column counts up by itself. */
  sequence: string | null
}

const columnsOf = async (client: PGlite, table: string) =>
  (
    await client.query<Column>(
      `select quote_ident(attname) as name, attnotnull as "isNeeded", pg_get_serial_sequence($1, attname) as sequence
       from pg_attribute where attrelid = to_regclass($1) and attnum > 0 and not attisdropped`,
      [table],
    )
  ).rows

/** Pairs the earlier id of each row of the catalogue with the one it has now. */
async function pairIds(from: PGlite, to: PGlite) {
  await to.exec('create temp table moved (kind text, earlier int, now int, primary key (kind, earlier))')
  for (const [kind, query] of Object.entries(catalogueNames)) {
    const { rows } = await from.query(query)
    await to.query(
      `insert into moved select $1, earlier.id, now.id
       from json_to_recordset($2) as earlier (id int, name text) join (${query}) as now using (name)`,
      [kind, JSON.stringify(rows)],
    )
  }
}

async function copyRows(from: PGlite, to: PGlite, table: string) {
  const earlier = new Set((await columnsOf(from, table)).map(({ name }) => name))
  const columns = (await columnsOf(to, table)).filter(({ name }) => earlier.has(name))
  if (columns.length === 0) return
  const { blob } = await from.query(`copy (select row_to_json(kept) from ${table} as kept) to '/dev/blob'`)
  // There is none without a row.
  if (!blob) return

  await to.exec('create temp table kept (line json)')
  await to.query("copy kept from '/dev/blob'", [], { blob })
  const values = columns.map(({ name, isNeeded }) => {
    const kind = Object.keys(catalogueNames).find((ending) => name.endsWith(ending))
    const value = kind
      ? `(select now from moved where kind = '${kind}' and earlier = line.${name})`
      : `line.${name}`
    return { name, value, isGone: kind && isNeeded && `${value} is null` }
  })
  // What a viewer had of an episode that is gone can't be kept.
  const gone = values.flatMap(({ isGone }) => isGone || [])
  await to.query(
    `insert into ${table} (${values.map(({ name }) => name)}) select ${values.map(({ value }) => value)}
     from kept, json_populate_record(null::${table}, kept.line) as line
     where not (${gone.join(' or ') || 'false'})`,
  )
  await to.exec('drop table kept')
  for (const { name, sequence } of columns) {
    if (sequence) await to.query(`select setval($1, max(${name})) from ${table}`, [sequence])
  }
}

const nameOf = (table: PgTable) => {
  const { schema = 'public', name } = getTableConfig(table)
  return `"${schema}"."${name}"`
}

/** Copies all that belongs to viewers into a new database, whose tables and catalogue may differ. */
export async function carryOver(from: PGlite, to: PGlite) {
  await pairIds(from, to)
  for (const { table } of viewerTables) await copyRows(from, to, nameOf(table))
}
