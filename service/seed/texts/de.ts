/*
 * Contains the German title and summary of each series, under the slug that the catalogue uses.
 * `seriesTranslations` lists this object as `de`, and `insertSeries` looks up the texts by slug to
 * write one German row per series. Slugs without an entry get no German row, and an entry whose
 * slug isn't in the catalogue is never read. Neither case raises an error while seeding, so a slug
 * that is renamed in the catalogue has to be renamed here as well.
 */
import type { SeriesTexts } from '../catalogue'

/**
 * The order of the entries has no effect on the inserted rows, which follow the catalogue, but it
 * does change the seed version, because the hash covers the serialized texts. Some titles are
 * repeated elsewhere: "Mondgebunden" is quoted in the German title of the shelf
 * "more-like-moonbound", so both must change together. The German rows also point to
 * `cover-de.webp`, so a new title may need a new cover.
 */
export const de: SeriesTexts = {
  vows_for_my_enemy_qnv: {
    title: 'Ja-Wort für meinen Feind',
    summary:
      'Zwei Familien, ein Krieg, eine Hochzeit. Isla heiratet Dante Corvane, um das Blutvergießen zu beenden, mit einem Messer im Brautstrauß. Dann fängt er eine Kugel ab, die ihr galt.',
  },
  the_wrong_groom_qnv: {
    title: 'Der falsche Bräutigam',
    summary:
      'Nora plant Hochzeiten und weint nie dabei. Diesmal ist ihre Schwester die Braut, und der Bräutigam ist der Fremde aus dem Nachtzug nach Wien, den Nora nicht vergessen kann.',
  },
  signed_by_the_billionaire_qnv: {
    title: 'Unterschrieben vom Milliardär',
    summary:
      'Ava verkauft ihm ein Jahr ihres Lebens, um das Theater ihres Vaters zu retten. Der Vertrag hat vierzig Klauseln. Sich in Sebastian Crane zu verlieben, verstößt gegen jede einzelne.',
  },
  mrs_hale_for_thirty_days_qnv: {
    title: 'Dreißig Tage Mrs Hale',
    summary:
      'Theo Hale braucht eine Frau, bis seine Großmutter das Testament unterschrieben hat. June braucht die Miete. Die Regeln: ein Bett, zwei Kissen, und niemand verliebt sich vor Tag dreißig.',
  },
  boyfriend_by_contract_qnv: {
    title: 'Freund auf Vertrag',
    summary:
      'Seite eins: Händchen halten in der Öffentlichkeit. Seite zwei: nie ohne Zeugen küssen. Mia hat den Vertrag selbst geschrieben. Jetzt sucht sie die Seite, nach der sie ihn behalten darf.',
  },
  collateral_heart_qnv: {
    title: 'Herz als Pfand',
    summary:
      'Ihr Bruder hat am falschen Tisch zwei Millionen verspielt. Valerio Greco will das Geld nicht. Er will Lena, einen Sommer lang, in einem Haus, in dem sich keine Tür von innen abschließen lässt.',
  },
  guarding_miss_ashford_qnv: {
    title: 'Miss Ashfords Leibwächter',
    summary:
      'Regel eins beim Personenschutz: Sieh die Klientin nie so an, wie sie dich ansieht. Jemand will die Tochter des Senators tot sehen, und Cole ist einen Kuss davon entfernt, den Schuss zu überhören.',
  },
  last_summer_at_lake_wren_qnv: {
    title: 'Letzter Sommer am Lake Wren',
    summary:
      'Acht Wochen, ein Steg und der Junge, der nicht mehr zurückschrieb. Bevor das College sie an zwei Küsten verschlägt, schuldet Wyatt Sadie eine Antwort, und der See behält sie für sich.',
  },
  the_heiress_on_floor_nine_qnv: {
    title: 'Die Erbin im neunten Stock',
    summary:
      'Jede Nacht wischt Clara den Sitzungssaal der Firma, die ihr gehört. Jemand dort oben hat ihren Großvater vergiftet. Nur einer grüßt die Putzfrau: der Mann, den sie am meisten verdächtigt.',
  },
  midnight_at_hotel_aurelia_qnv: {
    title: 'Mitternacht im Hotel Aurelia',
    summary:
      'Ein Schlüssel, zwei Gäste und ein Sturm, der die Küstenstraße gesperrt hat. Sie einigen sich auf eine Nacht ohne Namen. Am Montag wird er ihr als neuer Chef vorgestellt.',
  },
  objection_my_love_qnv: {
    title: 'Einspruch, mein Schatz',
    summary:
      'Im Gericht zerfleischen sie sich. Im Aufzug können sie nicht wegsehen. Priya und Grant vertreten die Gegner in der Scheidung des Jahrzehnts, und zwischen ihnen liegt nur eine Hotelbar.',
  },
  trouble_wears_eleven_qnv: {
    title: 'Ärger trägt die Elf',
    summary:
      'Eiskunstläuferin Skye hat ihre Eiszeit ans Hockeyteam verloren und die Geduld an dessen Kapitän. Er bietet einen Handel an: das Eis um Mitternacht, wenn sie ihm beibringt, nicht zu fallen.',
  },
  the_christmas_boyfriend_qnv: {
    title: 'Der Weihnachtsfreund',
    summary:
      'Holly hat dem ganzen Dorf erzählt, dass sie jemanden mitbringt. Im letzten Zug nach Norden sitzt nur der große Bruder ihres Ex, und der kann erstaunlich gut Gänse tranchieren.',
  },
  salt_on_your_skin_qnv: {
    title: 'Salzige Haut',
    summary:
      'Sie kam auf die Insel, um das Haus ihrer Mutter zu verkaufen. Er kam, um es abzureißen. Zwischen ihnen liegen ein heißer August, ein leckes Boot und eine Bucht, die sonst keiner findet.',
  },
  a_governess_for_the_duke_qnv: {
    title: 'Eine Gouvernante für den Herzog',
    summary:
      'Miss Hartley soll zwei wilden Kindern Französisch beibringen. Den Ostflügel soll sie nicht betreten und nicht antworten, wenn der Herzog von Ravensmere um drei Uhr nachts Klavier spielt.',
  },
  moonbound_qnv: {
    title: 'Mondgebunden',
    summary:
      'Rhea wurde erzogen, um Wölfe zu jagen. An ihrem zwanzigsten Geburtstag zeichnet der Mond sie als eine von ihnen, und als Gefährtin des Alphas, dessen Rudel sie zu verbrennen schwor.',
  },
  bride_of_the_winter_king_qnv: {
    title: 'Die Braut des Winterkönigs',
    summary:
      'Jeden hundertsten Winter schickt das Tal eine Braut in den Eispalast, und keine kehrt heim. Wilda geht anstelle ihrer Schwester, mit einer Fackel unter dem Mantel und einem Plan gegen den Winter.',
  },
  someone_sleeps_upstairs_qnv: {
    title: 'Jemand schläft da oben',
    summary:
      'Die Wohnung über Maya steht seit sechs Jahren leer. Jede Nacht um 3:07 Uhr geht dort jemand umher, bleibt über ihrem Bett stehen und wartet. Der Nachbar, der ihr glaubt, hat einen Schlüssel.',
  },
  the_widow_wore_diamonds_qnv: {
    title: 'Die Witwe trug Diamanten',
    summary:
      'Am Freitag begruben sie Veras Mann, am Samstag ihren guten Namen. Am Sonntag legte sie die Diamanten an, die er gestohlen hatte, und lud all seine Partner zum Essen ein.',
  },
  seven_days_before_you_qnv: {
    title: 'Sieben Tage vor dir',
    summary:
      'Am Sonntag trifft Iris auf Gleis vier die Liebe ihres Lebens. Am Sonntag stirbt er. Dann läuft die Bahnhofsuhr rückwärts, und ihr bleiben sieben Tage, um einen Mann zu retten, der sie nicht kennt.',
  },
  ember_and_oath_qnv: {
    title: 'Glut und Schwur',
    summary:
      'Der letzte Drache hat seine Reiterin gewählt: eine Diebin in Ketten. Der Prinz, der sie fing, muss ihr das Fliegen beibringen und hoffen, dass sie nie erfährt, wer ihr Dorf verbrannt hat.',
  },
}
