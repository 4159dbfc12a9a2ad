import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { LanguageCode } from '@/contract/languages'
import { catalogs } from './catalogs'

const namespaces = Object.keys(catalogs.en).join('|')
const namedKeys = new RegExp(`'((?:${namespaces}):[^'\\s]+)'|\\bt\\('([^':]+)'`, 'g')

/** Latin-American Spanish takes the other Spanish texts where it has none. */
const hasText = (language: LanguageCode, namespace: string, key: string): boolean =>
  catalogs[language][namespace]?.()[key] !== undefined ||
  (language === 'es-419' && hasText('es', namespace, key))

/** The sheet that has these opens on Android alone. */
const neverShown = /^playlist:screencast_instructions_ios_/

test('whatever a screen says, it says in every language', () => {
  const src = join(__dirname, '..')
  const files = readdirSync(src, { recursive: true, encoding: 'utf8' }).filter(
    (path) => /\.tsx?$/.test(path) && !/\.test\.tsx?$/.test(path),
  )
  const code = files.map((path) => readFileSync(join(src, path), 'utf8')).join('\n')
  const keys = new Set([...code.matchAll(namedKeys)].map(([, whole, short]) => whole ?? `ui:${short}`))
  expect(keys.size).toBeGreaterThan(100)

  const missing = [...keys]
    .filter((key) => !neverShown.test(key))
    .flatMap((key) => {
      const [namespace = '', name = ''] = key.split(/:(.*)/s)
      const without = (Object.keys(catalogs) as LanguageCode[]).filter(
        (language) => !hasText(language, namespace, name),
      )
      return without.length > 0 ? [`${key}: ${without.join(', ')}`] : []
    })
  expect(missing).toEqual([])
})
