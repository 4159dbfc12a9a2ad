import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { catalogs } from './catalogs'

const convention = `
These lookups have no English text. Write a key whole and in quotes where it is looked up. A key that is chosen
(from a table, by a condition) stands in quotes with its namespace, "ui:ok", wherever it is written. In a template
such as \`profile:auth/\${code}\` at least one English key must fit.`

const namespaces = Object.keys(catalogs.en).join('|')
const lookups = [
  /(?:\bt\(|\bi18nKey=\{?)\s*(['"`])(.+?)\1/g,
  new RegExp(`(['"\`])((?:${namespaces}):\\S+?)\\1`, 'g'),
]

const literally = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')

function existsInEnglish(lookup: string) {
  const [key = '', namespace = 'ui'] = lookup.split(/:(.*)/s, 2).reverse()
  const pattern = new RegExp(
    `^${key
      .split(/\$\{.*?\}/)
      .map(literally)
      .join('.+')}$`,
  )
  return Object.keys(catalogs.en[namespace]?.() ?? {}).some((known) => pattern.test(known))
}

const findMissing = (code: string) => {
  const found = lookups.flatMap((lookup) => [...code.matchAll(lookup)].map((match) => match[2] ?? ''))
  return [...new Set(found)].filter((lookup) => !existsInEnglish(lookup))
}

test('every text that the code looks up exists in English', () => {
  const src = join(__dirname, '..')
  const files = readdirSync(src, { recursive: true, encoding: 'utf8' }).filter(
    (path) => /\.tsx?$/.test(path) && !/\.test\.tsx?$/.test(path),
  )
  const missing = files.flatMap((path) =>
    findMissing(readFileSync(join(src, path), 'utf8')).map((lookup) => `${path}: ${lookup}`),
  )
  if (missing.length > 0) throw new Error(`${convention}\n\n${missing.join('\n')}`)
})

test.each([
  ["t('ok') + i18n.t('more:daily_puzzle.title')", []],
  [`t(\`profile:auth/\${code}\`)`, []],
  ["t(\n  'nowhere', { count })", ['nowhere']],
  ['<Trans i18nKey="profile:ok" />', ['profile:ok']],
  ["const labels = { a: 'ui:ok', b: 'ui:nowhere' }", ['ui:nowhere']],
  [`t(\`profile:nothing/\${code}\`)`, [`profile:nothing/\${code}`]],
])('in %j the missing keys are %j', (code, missing) => {
  expect(findMissing(code)).toEqual(missing)
})
