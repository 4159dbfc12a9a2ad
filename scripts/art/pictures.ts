import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import type { LanguageCode } from '@/contract/languageCodes'
import { seedSeries } from '../../service/seed/catalogue'
import { seriesTranslations } from '../../service/seed/seriesTranslations'
import type { Stage, Views } from './browser'
import { imagesFolder, mediaFolder, save, savePicture, share } from './files'

/** The languages that have covers of their own on the wall, with the ending of their files. */
const wallLanguages = {
  en: '',
  de: '_german',
  es: '_spanish',
  fr: '_french',
  it: '_italian',
  nl: '_dutch',
  pl: '_polish',
  ru: '_russian',
  tr: '_turkish',
} satisfies Partial<Record<LanguageCode, string>>
type WallLanguage = keyof typeof wallLanguages

/** Russian leaves out two series of the other languages and has two covers that they lack. */
const onlyRussian = ['moonbound_2', 'ember_and_oath']
const notRussian = ['last_summer_at_lake_wren', 'salt_on_your_skin']
const isOnWall = (name: string, language: WallLanguage) =>
  language === 'ru' ? !notRussian.includes(name) : !onlyRussian.includes(name)

const titleIn = (slug: string, language: WallLanguage) =>
  (language === 'en' ? undefined : seriesTranslations[language][slug]?.title) ??
  seedSeries.find((series) => series.slug === slug)?.title ??
  ''

const onboarding = join(imagesFolder, 'onboarding')

const makeCovers = async (name: string, stage: Stage) => {
  const slug = `${name.replace(/_2$/, '')}_qnv`
  const languages = Object.keys(wallLanguages) as WallLanguage[]
  const titles = Object.fromEntries(languages.map((language) => [language, titleIn(slug, language)]))
  const made = await stage.run<{ large: string; small: Record<WallLanguage, string> }>('covers', {
    name,
    titles,
    smallWidth: 240,
  })
  for (const language of languages) {
    if (!isOnWall(name, language)) continue
    const file = `${name}_qnv${wallLanguages[language]}.webp`
    savePicture(join(onboarding, 'covers', language, file), made.small[language])
  }
  if (slug !== `${name}_qnv`) return

  savePicture(join(mediaFolder, slug, 'cover.webp'), made.large)
  const saveStill = async (file: string, still: object) =>
    savePicture(join(mediaFolder, slug, file), await stage.run('still', { name, quality: 0.75, ...still }))
  const { eyes, shots, wideShots, ground } = await stage.run<Views>('views', name)
  await saveStill('poster.webp', { frame: { ...shots[0], width: 540, height: 960 }, ground })
  await saveStill('promo.webp', { frame: { x: 0, y: eyes - 0.18, half: 1.02, width: 780, height: 840 } })
  if (seedSeries.find((series) => series.slug === slug)?.hasLandscape) {
    await saveStill('poster-wide.webp', { frame: { ...wideShots[0], width: 960, height: 540 } })
  }
}

/** Name of the series, and height and half width of what a genre's picture shows of it. */
const genres: Record<string, [string, number, number]> = {
  BillionaireRomance: ['signed_by_the_billionaire', 0.42, 1.5],
  DarkRomance: ['collateral_heart', 0.22, 1.9],
  EnemiestoLovers: ['vows_for_my_enemy', 0.38, 1.5],
  FakeDating: ['mrs_hale_for_thirty_days', -0.2, 1.5],
  ForbiddenLove: ['guarding_miss_ashford', 0.4, 1.6],
  HiddenIdentity: ['the_widow_wore_diamonds', 0.42, 1.8],
  ParanormalFantasy: ['moonbound', 0.72, 1.9],
  SteamyRomance: ['midnight_at_hotel_aurelia', 0.46, 1.5],
  YoungAdult: ['last_summer_at_lake_wren', 0.38, 1.5],
}

const makeGenre = async (key: string, stage: Stage) => {
  const [name, y, half] = genres[key] as [string, number, number]
  // A pill is wide and low, and its words stand in the middle: the faces go to the right.
  const frame = { x: -0.55 * half, y, half, width: 720, height: 208 }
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
    // Android takes only its shape.
    'notification-icon': { size: 96, share: 0.9, isWhite: true },
  }
  for (const [name, options] of Object.entries(icons)) {
    savePicture(join(imagesFolder, `${name}.png`), await stage.run('icon', options))
  }
  savePicture(join(imagesFolder, 'placeholder-cover.webp'), await stage.run('placeholder', {}))
}

/** The bundler takes pictures only from calls that name them. */
const writeTable = () => {
  const folders = [...readdirSync(join(onboarding, 'covers')).map((name) => `covers/${name}`), 'genres']
  const entries = folders.map((folder) => {
    const files = readdirSync(join(onboarding, folder)).sort()
    const lines = files.map((file) => {
      const key = file.replace(/\.webp$/, '')
      return `    ${key}: require('./images/onboarding/${folder}/${file}'),\n`
    })
    return `  ${folder.replace('covers/', '')}: {\n${lines.join('')}  },\n`
  })
  const type = 'Record<string, Record<string, number>>'
  save(
    join(imagesFolder, '../onboardingPictures.generated.ts'),
    `// Made by scripts/art/make.ts.\nexport const onboardingPictures: ${type} = {\n${entries.join('')}}\n`,
  )
}

export const makePictures = async (stages: Stage[], only: (name: string) => boolean) => {
  const names = [...seedSeries.map((series) => series.slug.replace(/_qnv$/, '')), 'moonbound_2']
  await share(names.filter(only), stages, makeCovers)
  const keys = Object.keys(genres).filter((key) => only(genres[key]?.[0] ?? ''))
  await share(keys, stages, makeGenre)
  await makeIcons(stages[0] as Stage)
  writeTable()
}
