import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { LanguageCode } from '@/contract/languages'
import { catalogs } from './catalogs'

const namespaces = Object.keys(catalogs.en).join('|')
const namedKeys = new RegExp(`'((?:${namespaces}):[^'\\s]+)'|\\bt\\('([^':]+)'`, 'g')

/** Latin American Spanish falls back to Spanish. */
const hasText = (language: LanguageCode, namespace: string, key: string): boolean =>
  catalogs[language][namespace]?.()[key] !== undefined ||
  (language === 'es-419' && hasText('es', namespace, key))

/** Texts with these keys are never shown, because the sheet that uses them only opens on Android. */
const unusedKeys = /^playlist:screencast_instructions_ios_/

test('finds every text that the code uses in all languages', () => {
  const src = join(__dirname, '..')
  const files = readdirSync(src, { recursive: true, encoding: 'utf8' }).filter(
    (path) => /\.tsx?$/.test(path) && !/\.test\.tsx?$/.test(path),
  )
  const code = files.map((path) => readFileSync(join(src, path), 'utf8')).join('\n')
  const keys = new Set(
    [...code.matchAll(namedKeys)].map(([, withNamespace, short]) => withNamespace ?? `ui:${short}`),
  )
  expect(keys.size).toBeGreaterThan(100)

  const missing = [...keys]
    .filter((key) => !unusedKeys.test(key))
    .flatMap((key) => {
      const [namespace = '', name = ''] = key.split(/:(.*)/s)
      const without = (Object.keys(catalogs) as LanguageCode[]).filter(
        (language) => !hasText(language, namespace, name),
      )
      return without.length > 0 ? [`${key}: ${without.join(', ')}`] : []
    })
  expect(missing).toEqual([])
})
