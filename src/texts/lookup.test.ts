import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import type { LanguageCode } from '@/contract/languages'
import { catalogs } from './catalogs'
import { type TextValues, translate } from './lookup'

type Case = [LanguageCode, string, TextValues, string]

const cases: Case[] = [
  // Both forms, in languages that count otherwise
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
  // Without a plural form the key itself serves
  ['en', 'ui:coins_amount', { count: 2, amount: 7 }, '7 Coins'],
  // Intervals
  ['en', 'playlist:next_free_episodes_v2_interval', { count: 0 }, 'Free Episodes Unlock In'],
  ['en', 'playlist:next_free_episodes_v2_interval', { count: 1 }, 'Free Episode Unlocks In'],
  ['en', 'playlist:next_free_episodes_v2_interval', { count: 1000 }, 'Free Episodes Unlock In'],
  ['es', 'playlist:unlocking_at_7am_interval', { count: 2 }, 'Los episodios gratis se desbloquean a las 7am'],
  // No range holds the count, or the segment of the range is broken: the key without the ending
  ['en', 'playlist:next_free_episodes_v2_interval', { count: 1.5 }, 'Free Episodes Unlock In'],
  ['tr', 'playlist:unlocking_at_7am_interval__movies', {}, expect.stringContaining('(0){')],
  ['en', 'playlist:nowhere_interval', { count: 1 }, 'nowhere'],
  // Keys are flat, and a missing one comes back bare
  ['en', 'more:daily_puzzle.title', {}, catalogs.en.more?.()['daily_puzzle.title'] ?? ''],
  ['de', 'profile:auth/too-many-requests', {}, 'auth/too-many-requests'],
  ['de', 'nowhere:at all', {}, 'at all'],
  // Values are plain text
  [
    'en',
    'profile:submit_a_ticket_at',
    { url: "https://a.example/?q='$&'<0>" },
    "Please submit a ticket at https://a.example/?q='$&'<0>",
  ],
  // Languages that lack a text
  ['de', 'common:cancel', {}, 'Cancel'],
  ['es-419', 'authentication:cancel', {}, catalogs.es.authentication?.().cancel ?? ''],
]

test.each(cases)('%s %s %j', (language, key, values, expected) => {
  expect(translate(language, key, values)).toEqual(expected)
})

test("every file of the app's own catalog can be looked up, and the shared sign-in texts", () => {
  const files = readdirSync(__dirname, { recursive: true, encoding: 'utf8' }).filter(
    (path) => /^app.*\.json$|authentication\.json$/.test(path) && (path.split(/[/\\]/)[1] ?? '') in catalogs,
  )
  expect(files.length).toBeGreaterThan(0)
  for (const path of files) {
    const [, language, namespace] = path.split(/[/\\.]/) as [string, LanguageCode, string]
    expect([path, catalogs[language][namespace]?.()]).toEqual([path, require(join(__dirname, path))])
  }
})
