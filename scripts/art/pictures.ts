/*
 * Draws the covers, promo pictures, genre pictures and icons in browser stages and saves them to
 * the app's images and the seed media. `makePictures` drives it: covers go through `share` first,
 * then genres, then the icons on the first stage. The table of `require` calls comes last, because
 * `writeTable` lists what lies in the onboarding folders at that moment. The `only` filter narrows
 * covers and genres; the icons and the table are made on each run.
 */
import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import type { LanguageCode } from '@/contract/languageCodes'
import { type SeedSeries, seedSeries } from '../../service/seed/catalogue'
import { coverFile, seriesTranslations } from '../../service/seed/seriesTranslations'
import type { Stage } from './browser'
import { imagesFolder, mediaFolder, save, savePicture, share } from './files'

/** Languages with their own covers on the onboarding wall, and the suffix of their files. */
const wallLanguages: Partial<Record<LanguageCode, string>> = {
  en: '',
  de: '_german',
  es: '_spanish',
  fr: '_french',
  it: '_italian',
  nl: '_dutch',
  pl: '_polish',
  'pt-BR': '_ptbr',
  ru: '_russian',
  tr: '_turkish',
}

/** The Russian wall has two covers that others lack, and lacks two that others have. */
const onlyRussian = ['moonbound_2', 'ember_and_oath']
const notRussian = ['last_summer_at_lake_wren', 'salt_on_your_skin']
/**
 * `name` comes without the `_qnv` ending. `moonbound_2` is thus on the Russian wall alone, and
 * `salt_on_your_skin` on the others alone.
 */
const isOnWall = (name: string, language: string) =>
  language === 'ru' ? !notRussian.includes(name) : !onlyRussian.includes(name)

const onboarding = join(imagesFolder, 'onboarding')

type Made = { promo: string; covers: Record<string, { large: string; small: string }> }

/**
 * `moonbound_2` is a second picture for an existing series: its slug becomes `moonbound_qnv`, so
 * it takes the titles of that series. The slug must be in `seedSeries`, or reading `series.title`
 * throws.
 */
const makeCovers = async (name: string, stage: Stage) => {
  const slug = `${name.replace(/_2$/, '')}_qnv`
  const series = seedSeries.find((item) => item.slug === slug) as SeedSeries
  const translated = Object.entries(seriesTranslations).map(([language, texts]) => [
    language,
    texts[slug]?.title,
  ])
  const titles = { en: series.title, ...Object.fromEntries(translated) }
  const { promo, covers } = await stage.run<Made>('covers', { name, titles, smallWidth: 240 })
  for (const [language, ending] of Object.entries(wallLanguages)) {
    if (!isOnWall(name, language)) continue
    savePicture(join(onboarding, 'covers', language, `${name}_qnv${ending}.webp`), covers[language].small)
  }
  // A second picture is for the wall only. Without this return, `moonbound_2` would overwrite the
  // media covers and the promo of `moonbound_qnv`.
  if (slug !== `${name}_qnv`) return

  for (const [language, { large }] of Object.entries(covers))
    savePicture(join(mediaFolder, slug, coverFile(language as LanguageCode)), large)
  savePicture(join(mediaFolder, slug, 'promo.webp'), promo)
}

/** The series whose picture a genre shows, with the x and y of the centre and half of the width. */
const genres: Record<string, [string, number, number, number]> = {
  BillionaireRomance: ['signed_by_the_billionaire', 0.15, 0.62, 1.6],
  DarkRomance: ['collateral_heart', 0.15, 0.6, 1.7],
  EnemiestoLovers: ['vows_for_my_enemy', 0, 0.45, 1.6],
  FakeDating: ['the_christmas_boyfriend', -0.2, 0.12, 1.6],
  ForbiddenLove: ['guarding_miss_ashford', 0, 0.32, 1.3],
  HiddenIdentity: ['the_widow_wore_diamonds', 0.1, 0.46, 1.8],
  ParanormalFantasy: ['moonbound', 0, 0.62, 1.7],
  SteamyRomance: ['midnight_at_hotel_aurelia', 0, 0.5, 1.4],
  YoungAdult: ['last_summer_at_lake_wren', 0, 0.52, 1.7],
}

const makeGenre = async (key: string, stage: Stage) => {
  // For `ParanormalFantasy`, x becomes 0 - 0.55 * 1.7 = -0.935. The shift is 27.5% of the full
  // width, about 198 of the 720 pixels.
  const [name, x, y, half] = genres[key]
  // The label is in the middle of the genre's button, so move the people to the right.
  const frame = { x: x - 0.55 * half, y, half, width: 720, height: 208 }
  savePicture(
    join(onboarding, 'genres', `${key}.webp`),
    await stage.run('still', { name, frame, quality: 0.75 }),
  )
}

const makeIcons = async (stage: Stage) => {
  const icons = {
    icon: { size: 1024, share: 0.62, ground: true },
    'adaptive-icon': { size: 1024, share: 0.42 },
    splash: { size: 512, share: 0.9 },
    favicon: { size: 64, share: 0.9 },
    // Android ignores the colours of notification icons.
    'notification-icon': { size: 96, share: 0.9, isWhite: true },
  }
  for (const [name, options] of Object.entries(icons)) {
    savePicture(join(imagesFolder, `${name}.png`), await stage.run('icon', options))
  }
  savePicture(join(imagesFolder, 'placeholder-cover.webp'), await stage.run('placeholder', {}))
}

/** Writes a `require` call for each picture, because the bundler needs literal paths. */
const writeTable = () => {
  // Reads the disk instead of the list of drawn names, so after a run for a few series the table
  // still has the pictures of earlier runs. Both folders must exist by now.
  const folders = [...readdirSync(join(onboarding, 'covers')).map((name) => `covers/${name}`), 'genres']
  const entries = folders.map((folder) => {
    const files = readdirSync(join(onboarding, folder)).sort()
    const lines = files.map((file) => {
      // The file name becomes an unquoted key, so it must be a valid identifier, such as
      // `moonbound_qnv_german`. Language folders like `pt-BR` are not, which is why the outer keys
      // are quoted.
      const key = file.replace(/\.webp$/, '')
      return `    ${key}: require('./images/onboarding/${folder}/${file}'),\n`
    })
    return `  '${folder.replace('covers/', '')}': {\n${lines.join('')}  },\n`
  })
  const type = 'Record<string, Record<string, number>>'
  // The paths start with `./images/`, so this file has to lie beside the images folder.
  save(
    join(imagesFolder, '../onboardingPictures.generated.ts'),
    `// Made by scripts/art/make.ts.\nexport const onboardingPictures: ${type} = {\n${entries.join('')}}\n`,
  )
}

export const makePictures = async (stages: Stage[], only: (name: string) => boolean) => {
  const names = [...seedSeries.map((series) => series.slug.replace(/_qnv$/, '')), 'moonbound_2']
  await share(names.filter(only), stages, makeCovers)
  // A genre follows its series: asking for `moonbound` also redraws `ParanormalFantasy`.
  const keys = Object.keys(genres).filter((key) => only(genres[key]?.[0] ?? ''))
  await share(keys, stages, makeGenre)
  await makeIcons(stages[0] as Stage)
  writeTable()
}
