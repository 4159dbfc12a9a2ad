/*
 * Describes the sample series as plain data: their English texts, cast, episodes, prices and
 * release dates. An entry has what is the same in all languages, and translated titles and
 * summaries are kept apart in the shape of `SeriesTexts`, joined to it by the slug. `Translated`
 * requires English, so that its fallback always ends at an existing text. Nothing here checks that
 * the media files exist, so an entry and its folder have to change together. The route tests use
 * two of the series by slug and rely on their episodes, prices and branches.
 */
import type { LanguageCode } from '@/contract/languageCodes'

/** "es-419" falls back to "es", and all other missing languages to "en". */
export type Translated = { en: string } & Partial<Record<LanguageCode, string>>

/** By slug, in one language. */
export type SeriesTexts = Record<string, { title: string; summary: string }>

/**
 * The files of a series are in `seed/media/<slug>/`:
 * - `cover.webp`, and translations such as `cover-de.webp`
 * - `promo.webp`: the carousel's picture, without a title
 * - `poster.webp`: the first frame of all clips
 * - `trailer.mp4` and `episode-01.mp4`, …; episodes of another branch are named `<branch>-episode-07.mp4`
 * - landscape versions end in `-wide`
 *
 * The subtitles are made from `seed/dialogues/`.
 */
export type SeedSeries = {
  /**
   * Identifies the series, and has to be unique in the list. It is also the name of the media
   * folder and the key in `SeriesTexts`, so renaming it in one place only would separate a series
   * from its pictures or its translations. The existing slugs are the title in lower case with
   * underscores, followed by `_qnv`: "Moonbound" becomes `moonbound_qnv`. The route tests find
   * series by the full slug, including that ending.
   */
  slug: string
  /** In English. `seriesTranslations` has the other languages. */
  title: string
  /**
   * In English too, with translations next to those of the title. The texts use the typographic
   * apostrophe, as in "doesn’t". A straight one would end the string, because these strings are in
   * single quotes.
   */
  summary: string
  /**
   * Identifiers with underscores, not texts to display. Series belong together by using exactly
   * the same tag: `enemies_to_lovers`, for example, connects four of them. The type accepts any
   * string, so a misspelt tag compiles and simply becomes another tag with a single series.
   */
  tags: string[]
  /**
   * `role` is the name of the character, and the other two fields are the performer's name. A role
   * can also be a title, such as "The Winter King". `SeriesTexts` has no place for the cast, so
   * these strings are the same in all languages.
   */
  cast: { firstName: string; lastName: string; role: string }[]
  /**
   * Includes the free episodes, but not the trailer, which has a file of its own. The numbers
   * start at 1 and have two digits in the file names, so a series with 10 episodes needs
   * `episode-01.mp4` to `episode-10.mp4`. Raising the number means adding the clips as well. It
   * must not fall below `freeEpisodes`, nor below `fromEpisode` if there is another branch.
   */
  episodes: number
  /** The number of free episodes. Each of the others costs `price` coins. */
  freeEpisodes: number
  /**
   * In coins, for one episode and not for the series. `collateral_heart_qnv` has 10 episodes, of
   * which 4 are free, so unlocking the other 6 costs 300 coins at 50 each. The route tests expect
   * this price of 50 when they unlock its fifth episode, and a balance of 20 after it.
   */
  price: number
  /** From 0 to 100. Search and For You are sorted by it. */
  successRate: number
  /**
   * A date without a time, which JavaScript reads as midnight in UTC. Year, month and day have a
   * fixed number of digits, so the strings sort by date even as text. The clock of the route tests
   * stands at noon on the day of `bride_of_the_winter_king_qnv`, which makes that series twelve
   * hours old there, while the dates of four others are still in the future.
   */
  releasedAt: string
  /**
   * Says that the `-wide` versions of the files exist. Only `true` is allowed, so a series without
   * them leaves the property out instead of setting it to false. Set it together with adding the
   * files, because nothing here compares the two.
   */
  hasLandscape?: true
  /**
   * Also left out unless it is true. It is separate from `releasedAt`, and neither is derived from
   * the other here: `ember_and_oath_qnv` has both the flag and the latest date of the list, while
   * other series with a late date don't have the flag.
   */
  isComingSoon?: true
  /** A second branch, with other episodes from `fromEpisode` on. `chance` is the percentage of viewers who get it. */
  otherBranch?: { name: string; fromEpisode: number; chance: number }
}

/**
 * 16 seconds for a trailer and 12 for an episode. There is one length for each kind of clip and
 * none for a single file, so a clip of another length doesn't fit this description. Ten episodes
 * add up to 120 000 ms, or two minutes.
 */
export const clipDurationsMs = { trailer: 16_000, episode: 12_000 }

/**
 * The order has no meaning for lists sorted by `successRate`. No two series have the same rate, so
 * that order has no ties: it begins with 99, 98 and 96. Keep new rates different for the same
 * reason. Some entries are here for a special case. `signed_by_the_billionaire_qnv` is the longest
 * with 60 episodes, and `seven_days_before_you_qnv` is the only one with two branches. These share
 * episodes 1 to 6 and differ from 7 on, where the other branch's first file is
 * `she-stays-episode-07.mp4`.
 */
export const seedSeries: SeedSeries[] = [
  {
    slug: 'vows_for_my_enemy_qnv',
    title: 'Vows for My Enemy',
    summary:
      'Two families, one war, one wedding. Isla marries Dante Corvane to end the bloodshed, with a knife in her bouquet. Then he takes a bullet that was meant for her.',
    tags: ['enemies_to_lovers', 'arranged_marriage', 'mafia'],
    cast: [
      { firstName: 'Maren', lastName: 'Holloway', role: 'Isla Ferrant' },
      { firstName: 'Luca', lastName: 'Bellamy', role: 'Dante Corvane' },
    ],
    episodes: 10,
    freeEpisodes: 4,
    price: 40,
    successRate: 96,
    releasedAt: '2026-10-02',
  },
  {
    slug: 'the_wrong_groom_qnv',
    title: 'The Wrong Groom',
    summary:
      'Nora plans weddings and never cries at them. This time the bride is her sister, and the groom is the stranger Nora has been unable to forget since a night train to Vienna.',
    tags: ['forbidden_love', 'wedding', 'family_secrets'],
    cast: [
      { firstName: 'Elodie', lastName: 'Marsh', role: 'Nora Lindqvist' },
      { firstName: 'Adrian', lastName: 'Voss', role: 'Julian Reeve' },
    ],
    episodes: 8,
    freeEpisodes: 3,
    price: 30,
    successRate: 81,
    releasedAt: '2026-11-13',
  },
  {
    slug: 'signed_by_the_billionaire_qnv',
    title: 'Signed by the Billionaire',
    summary:
      'Ava sells him one year of her life to save her father’s theatre. The contract has forty clauses. Falling for Sebastian Crane breaks every single one of them.',
    tags: ['billionaire', 'contract_marriage', 'big_city'],
    cast: [
      { firstName: 'Tessa', lastName: 'Quill', role: 'Ava Monroe' },
      { firstName: 'Rafe', lastName: 'Lindgren', role: 'Sebastian Crane' },
    ],
    episodes: 60,
    freeEpisodes: 8,
    price: 30,
    successRate: 99,
    releasedAt: '2026-06-19',
  },
  {
    slug: 'mrs_hale_for_thirty_days_qnv',
    title: 'Mrs Hale for Thirty Days',
    summary:
      'Theo Hale needs a wife until his grandmother has signed the will. June needs the rent. The rules are simple: one bed, two pillows, and nobody falls in love before day thirty.',
    tags: ['fake_dating', 'billionaire', 'one_bed'],
    cast: [
      { firstName: 'Posy', lastName: 'Granger', role: 'June Avery' },
      { firstName: 'Caleb', lastName: 'Storm', role: 'Theo Hale' },
    ],
    episodes: 8,
    freeEpisodes: 3,
    price: 30,
    successRate: 88,
    releasedAt: '2026-09-04',
  },
  {
    slug: 'boyfriend_by_contract_qnv',
    title: 'Boyfriend by Contract',
    summary:
      'Page one: hold hands in public. Page two: never kiss without witnesses. Mia wrote the contract herself, and now she is looking for the page that lets her keep him.',
    tags: ['fake_dating', 'workplace', 'comedy'],
    cast: [
      { firstName: 'Indira', lastName: 'Vale', role: 'Mia Santoro' },
      { firstName: 'Jonah', lastName: 'Pike', role: 'Eli Navarro' },
    ],
    episodes: 8,
    freeEpisodes: 3,
    price: 30,
    successRate: 79,
    releasedAt: '2026-12-04',
  },
  {
    slug: 'collateral_heart_qnv',
    title: 'Collateral Heart',
    summary:
      'Her brother lost two million at the wrong table. Valerio Greco doesn’t want the money. He wants Lena at his side for one season, in a house where no door is ever locked from the inside.',
    tags: ['dark_romance', 'mafia', 'captive'],
    cast: [
      { firstName: 'Sabine', lastName: 'Okoro', role: 'Lena Marlowe' },
      { firstName: 'Matteo', lastName: 'Crane', role: 'Valerio Greco' },
    ],
    episodes: 10,
    freeEpisodes: 4,
    price: 50,
    successRate: 94,
    releasedAt: '2026-08-21',
  },
  {
    slug: 'guarding_miss_ashford_qnv',
    title: 'Guarding Miss Ashford',
    summary:
      'Rule one of close protection: never look at the client the way the client is looking at you. Somebody wants the senator’s daughter dead, and Cole is one kiss away from missing the shot.',
    tags: ['forbidden_love', 'bodyguard', 'thriller'],
    cast: [
      { firstName: 'Odette', lastName: 'Lane', role: 'Celeste Ashford' },
      { firstName: 'Hugo', lastName: 'Brandt', role: 'Cole Mercer' },
    ],
    episodes: 8,
    freeEpisodes: 3,
    price: 40,
    successRate: 86,
    releasedAt: '2026-07-10',
  },
  {
    slug: 'last_summer_at_lake_wren_qnv',
    title: 'Last Summer at Lake Wren',
    summary:
      'Eight weeks, one jetty, and the boy who stopped writing back. Before college takes them to two different coasts, Wyatt owes Sadie an answer, and the lake is keeping it.',
    tags: ['young_adult', 'summer', 'second_chance'],
    cast: [
      { firstName: 'Birdie', lastName: 'Coleman', role: 'Sadie Rourke' },
      { firstName: 'Finn', lastName: 'Albright', role: 'Wyatt Shaw' },
    ],
    episodes: 8,
    freeEpisodes: 3,
    price: 30,
    successRate: 77,
    releasedAt: '2026-05-29',
  },
  {
    slug: 'the_heiress_on_floor_nine_qnv',
    title: 'The Heiress on Floor Nine',
    summary:
      'Every night Clara mops the boardroom of the company that she owns. Somebody up there poisoned her grandfather. The only one who greets the cleaner is the man she suspects most.',
    tags: ['hidden_identity', 'workplace', 'revenge'],
    cast: [
      { firstName: 'Imogen', lastName: 'Sayle', role: 'Clara Whitlock' },
      { firstName: 'Dorian', lastName: 'Pace', role: 'Nathan Roe' },
    ],
    episodes: 9,
    freeEpisodes: 4,
    price: 40,
    successRate: 91,
    releasedAt: '2026-11-27',
  },
  {
    slug: 'midnight_at_hotel_aurelia_qnv',
    title: 'Midnight at Hotel Aurelia',
    summary:
      'One key, two guests, and a storm that has closed the coast road. They agree on one night and no names. On Monday he is introduced as her new boss.',
    tags: ['steamy', 'one_night', 'workplace'],
    cast: [
      { firstName: 'Carmen', lastName: 'Duval', role: 'Vivian Hart' },
      { firstName: 'Lorenz', lastName: 'Amadi', role: 'Gabriel Stone' },
    ],
    episodes: 8,
    freeEpisodes: 3,
    price: 50,
    successRate: 92,
    releasedAt: '2026-10-23',
  },
  {
    slug: 'objection_my_love_qnv',
    title: 'Objection My Love',
    summary:
      'In court they tear each other apart. In the lift they can’t look away. Priya and Grant stand on opposite sides of the divorce of the decade, with one hotel bar between them.',
    tags: ['enemies_to_lovers', 'workplace', 'comedy'],
    cast: [
      { firstName: 'Anaya', lastName: 'Brooks', role: 'Priya Raman' },
      { firstName: 'Everett', lastName: 'Lowe', role: 'Grant Sterling' },
    ],
    episodes: 8,
    freeEpisodes: 3,
    price: 30,
    successRate: 74,
    releasedAt: '2026-04-17',
  },
  {
    slug: 'trouble_wears_eleven_qnv',
    title: 'Trouble Wears Eleven',
    summary:
      'Figure skater Skye has lost her ice time to the hockey team and her patience to its captain. He offers her a deal: private hours at midnight, if she teaches him not to fall.',
    tags: ['young_adult', 'sports', 'enemies_to_lovers'],
    cast: [
      { firstName: 'Juno', lastName: 'Ellery', role: 'Skye Marchetti' },
      { firstName: 'Beckett', lastName: 'Frost', role: 'Ryder Cole' },
    ],
    episodes: 8,
    freeEpisodes: 3,
    price: 30,
    successRate: 84,
    releasedAt: '2026-12-11',
  },
  {
    slug: 'the_christmas_boyfriend_qnv',
    title: 'The Christmas Boyfriend',
    summary:
      'Holly told her whole village that she is bringing somebody. The only man on the last train north is her ex’s older brother, and he is surprisingly good at carving a goose.',
    tags: ['fake_dating', 'christmas', 'small_town'],
    cast: [
      { firstName: 'Wren', lastName: 'Abbott', role: 'Holly Marsden' },
      { firstName: 'Silas', lastName: 'Kerr', role: 'Ben Thorne' },
    ],
    episodes: 8,
    freeEpisodes: 3,
    price: 30,
    successRate: 82,
    releasedAt: '2026-12-18',
  },
  {
    slug: 'salt_on_your_skin_qnv',
    title: 'Salt on Your Skin',
    summary:
      'She came to the island to sell her mother’s house. He came to tear it down. Between them lie one hot August, a leaking boat and a bay that nobody else can find.',
    tags: ['steamy', 'summer', 'island'],
    cast: [
      { firstName: 'Thalia', lastName: 'Moreau', role: 'Elena Kostas' },
      { firstName: 'Kai', lastName: 'Renner', role: 'Marco Vidal' },
    ],
    episodes: 8,
    freeEpisodes: 3,
    price: 40,
    successRate: 87,
    releasedAt: '2026-08-07',
  },
  {
    slug: 'a_governess_for_the_duke_qnv',
    title: 'A Governess for the Duke',
    summary:
      'Miss Hartley is to teach two wild children French. She is not to enter the east wing, and she is not to answer when the Duke of Ravensmere plays the piano at three in the morning.',
    tags: ['forbidden_love', 'historical', 'family_secrets'],
    cast: [
      { firstName: 'Harriet', lastName: 'Poole', role: 'Eleanor Hartley' },
      { firstName: 'Alistair', lastName: 'Grey', role: 'The Duke of Ravensmere' },
    ],
    episodes: 9,
    freeEpisodes: 4,
    price: 40,
    successRate: 80,
    releasedAt: '2026-03-20',
  },
  {
    slug: 'moonbound_qnv',
    title: 'Moonbound',
    summary:
      'Rhea was raised to hunt wolves. On her twentieth birthday the moon marks her as one, and as the mate of the alpha whose pack she has sworn to burn.',
    tags: ['paranormal', 'werewolf', 'fated_mates'],
    cast: [
      { firstName: 'Isolde', lastName: 'Finch', role: 'Rhea Blackthorn' },
      { firstName: 'Ronan', lastName: 'Wilde', role: 'Kieran Vale' },
    ],
    episodes: 30,
    freeEpisodes: 6,
    price: 40,
    successRate: 98,
    releasedAt: '2026-09-25',
  },
  {
    slug: 'bride_of_the_winter_king_qnv',
    title: 'Bride of the Winter King',
    summary:
      'Each hundredth winter the valley sends a bride to the ice palace, and none comes home. Wilda goes in her sister’s place, with a torch under her cloak and a plan to end the winter.',
    tags: ['fantasy', 'arranged_marriage', 'royalty'],
    cast: [
      { firstName: 'Astrid', lastName: 'Lowell', role: 'Wilda' },
      { firstName: 'Soren', lastName: 'Hale', role: 'The Winter King' },
    ],
    episodes: 8,
    freeEpisodes: 3,
    price: 50,
    successRate: 93,
    releasedAt: '2026-12-01',
    hasLandscape: true,
  },
  {
    slug: 'someone_sleeps_upstairs_qnv',
    title: 'Someone Sleeps Upstairs',
    summary:
      'The flat above Maya’s has been empty for six years. At 3:07 each night somebody walks across it, stops over her bed, and waits. The neighbour who believes her has a key.',
    tags: ['thriller', 'neighbours', 'big_city'],
    cast: [
      { firstName: 'Noelle', lastName: 'Strand', role: 'Maya Ellis' },
      { firstName: 'Victor', lastName: 'Hayes', role: 'Daniel Frey' },
    ],
    episodes: 8,
    freeEpisodes: 3,
    price: 40,
    successRate: 85,
    releasedAt: '2026-10-30',
  },
  {
    slug: 'the_widow_wore_diamonds_qnv',
    title: 'The Widow Wore Diamonds',
    summary:
      'They buried Vera’s husband on Friday and her good name on Saturday. On Sunday she put on the diamonds that he stole and invited all of his partners to dinner.',
    tags: ['revenge', 'thriller', 'high_society'],
    cast: [
      { firstName: 'Margaux', lastName: 'Delane', role: 'Vera Castellan' },
      { firstName: 'Theron', lastName: 'Black', role: 'Inspector Hale Doyle' },
    ],
    episodes: 8,
    freeEpisodes: 3,
    price: 50,
    successRate: 90,
    releasedAt: '2026-11-06',
  },
  {
    slug: 'seven_days_before_you_qnv',
    title: 'Seven Days Before You',
    summary:
      'On Sunday Iris meets the love of her life on platform four. On Sunday he dies. Then the station clock runs backwards, and she has seven days to save a man who doesn’t know her yet.',
    tags: ['time_travel', 'second_chance', 'fantasy'],
    cast: [
      { firstName: 'Liv', lastName: 'Ashdown', role: 'Iris Calder' },
      { firstName: 'Emil', lastName: 'Novak', role: 'Jonas Wren' },
    ],
    episodes: 9,
    freeEpisodes: 4,
    price: 40,
    successRate: 89,
    releasedAt: '2026-07-31',
    otherBranch: { name: 'she-stays', fromEpisode: 7, chance: 50 },
  },
  {
    slug: 'ember_and_oath_qnv',
    title: 'Ember and Oath',
    summary:
      'The last dragon has chosen its rider: a thief in chains. The prince who caught her must now teach her to fly, and pray that she never learns who burnt her village.',
    tags: ['fantasy', 'enemies_to_lovers', 'royalty'],
    cast: [
      { firstName: 'Zara', lastName: 'Whitmore', role: 'Kestrel' },
      { firstName: 'Leander', lastName: 'Cross', role: 'Prince Aurel' },
    ],
    episodes: 12,
    freeEpisodes: 4,
    price: 40,
    successRate: 50,
    releasedAt: '2027-02-12',
    isComingSoon: true,
  },
]
