/*
 * Checks `translate` against a table of catalog texts, then checks that the catalogs hold the JSON
 * files found on disk. Most rows spell out the expected text, so rewording such a text in a
 * catalog also means changing its row here. The others read it from `catalogs` or match a part of
 * it. The second test finds the files itself, so a new file that isn't registered in `catalogs`
 * makes it fail.
 */
import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import type { LanguageCode } from '@/contract/languages'
import { catalogs } from './catalogs'
import { type TextValues, translate } from './lookup'

/**
 * Language, key, values and expected text, in the order in which the test function takes them.
 */
type Case = [LanguageCode, string, TextValues, string]

/**
 * In French and Brazilian Portuguese 0 takes the singular, in the other languages the plural. A
 * count of 1.5 lies in no interval, so the row for it ends at `next_free_episodes_v2`.
 */
const cases: Case[] = [
  // Singular and plural
  ['en', 'episode_count', { count: 1 }, '1 Episode'],
  ['en', 'episode_count', { count: 0 }, '0 Episodes'],
  ['en', 'ui:episode_count', { count: 5 }, '5 Episodes'],
  ['fr', 'ui:episode_count', { count: 0 }, '0 Épisode'],
  ['fr', 'ui:episode_count', { count: 1 }, '1 Épisode'],
  ['fr', 'ui:episode_count', { count: 2 }, '2 Épisodes'],
  ['pt-BR', 'ui:episode_count', { count: 0 }, '0 episódio'],
  ['pl', 'ui:episode_count', { count: 5 }, 'Odcinki: 5'],
  ['ru', 'ui:episode_count', { count: 1 }, 'Серий: 1'],
  ['ru', 'ui:episode_count', { count: 5 }, 'Серий: 5'],
  // A text without a plural form
  ['en', 'ui:coins_amount', { count: 2, amount: 7 }, '7 Coins'],
  // Intervals
  ['en', 'playlist:next_free_episodes_v2_interval', { count: 0 }, 'Free Episodes Unlock In'],
  ['en', 'playlist:next_free_episodes_v2_interval', { count: 1 }, 'Free Episode Unlocks In'],
  ['en', 'playlist:next_free_episodes_v2_interval', { count: 1000 }, 'Free Episodes Unlock In'],
  ['es', 'playlist:unlocking_at_7am_interval', { count: 2 }, 'Los episodios gratis se desbloquean a las 7am'],
  // No range contains the count, or the ranges are malformed: falls back to the key without the suffix
  ['en', 'playlist:next_free_episodes_v2_interval', { count: 1.5 }, 'Free Episodes Unlock In'],
  ['tr', 'playlist:unlocking_at_7am_interval__movies', {}, expect.stringContaining('(0){')],
  ['en', 'playlist:nowhere_interval', { count: 1 }, 'nowhere'],
  // Keys may contain dots. Missing keys are returned without their namespace
  ['en', 'more:daily_puzzle.title', {}, catalogs.en.more?.()['daily_puzzle.title'] ?? ''],
  ['de', 'profile:auth/too-many-requests', {}, 'auth/too-many-requests'],
  ['de', 'nowhere:at all', {}, 'at all'],
  // Special characters in values
  [
    'en',
    'profile:submit_a_ticket_at',
    { url: "https://a.example/?q='$&'<0>" },
    "Please submit a ticket at https://a.example/?q='$&'<0>",
  ],
  // Fallbacks for missing translations
  ['de', 'common:cancel', {}, 'Cancel'],
  ['es-419', 'authentication:cancel', {}, catalogs.es.authentication?.().cancel ?? ''],
]

test.each(cases)('translates to %s: %s %j', (language, key, values, expected) => {
  // `toEqual` also accepts matchers such as `expect.stringContaining`, which one of the rows uses.
  // `toBe` would compare the matcher itself.
  expect(translate(language, key, values)).toEqual(expected)
})

test('loads every file of the app and the shared sign-in texts', () => {
  // The paths are relative to this directory. Their second part must be a language in `catalogs`,
  // otherwise the file is skipped.
  const files = readdirSync(__dirname, { recursive: true, encoding: 'utf8' }).filter(
    (path) => /^app.*\.json$|authentication\.json$/.test(path) && (path.split(/[/\\]/)[1] ?? '') in catalogs,
  )
  // Without this, a filter that matches nothing would let the test pass with no file compared.
  expect(files.length).toBeGreaterThan(0)
  for (const path of files) {
    // "app/en/common.json" becomes "app", "en", "common" and "json", of which the second and third
    // are used.
    const [, language, namespace] = path.split(/[/\\.]/) as [string, LanguageCode, string]
    // The path is on both sides so that a failure shows which file differs. An unregistered
    // namespace gives undefined and fails too.
    expect([path, catalogs[language][namespace]?.()]).toEqual([path, require(join(__dirname, path))])
  }
})
