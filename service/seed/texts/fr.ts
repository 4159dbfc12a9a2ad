/*
 * Holds the French wording for 21 series, one title and one summary under each series key. The
 * module has no functions and no state that changes: importing it gives the finished table, and
 * reading a text takes two property accesses, first the key and then the field. Entries stand in
 * the same order as in the other language tables, which makes it easy to compare them side by
 * side, though a lookup by key does not depend on that order. Because the import is type-only and
 * erased on compilation, catalogue could import this table as a value without the two modules
 * forming a cycle at run time.
 */
import type { SeriesTexts } from '../catalogue'

/**
 * French elision puts an apostrophe in many of these strings, and each one is the curly ’ rather
 * than the straight quote. That lets the single-quoted literals stand without escapes: a straight
 * quote typed in 'L’héritière du neuvième étage' would end the string after the L and stop the
 * file from parsing. Code that searches these texts must use the same character, since 'n’y' and
 * the version with a straight quote are different strings. French spacing is also part of the
 * data, with a space before each colon, as in 'Page un :', and the time written '3 h 07'. Address
 * varies too: 'vous' in guarding_miss_ashford_qnv, 'toi' in two titles.
 */
export const fr: SeriesTexts = {
  vows_for_my_enemy_qnv: {
    title: 'Des vœux pour mon ennemi',
    summary:
      'Deux familles, une guerre, un mariage. Isla épouse Dante Corvane pour arrêter le massacre, un couteau caché dans son bouquet. Puis il prend une balle qui lui était destinée.',
  },
  the_wrong_groom_qnv: {
    title: 'Le mauvais marié',
    summary:
      'Nora organise des mariages et n’y pleure jamais. Cette fois, la mariée est sa sœur, et le marié est l’inconnu du train de nuit pour Vienne que Nora n’a jamais pu oublier.',
  },
  signed_by_the_billionaire_qnv: {
    title: 'Signé par le milliardaire',
    summary:
      'Ava lui vend un an de sa vie pour sauver le théâtre de son père. Le contrat compte quarante clauses. Tomber amoureuse de Sebastian Crane les viole toutes.',
  },
  mrs_hale_for_thirty_days_qnv: {
    title: 'Mme Hale pour trente jours',
    summary:
      'Theo Hale a besoin d’une épouse le temps que sa grand-mère signe son testament. June a un loyer à payer. Les règles : un lit, deux oreillers, et pas d’amour avant le trentième jour.',
  },
  boyfriend_by_contract_qnv: {
    title: 'Petit ami sous contrat',
    summary:
      'Page un : se tenir la main en public. Page deux : jamais de baiser sans témoins. Mia a rédigé le contrat elle-même, et cherche maintenant la page qui lui permet de le garder.',
  },
  collateral_heart_qnv: {
    title: 'Un cœur en gage',
    summary:
      'Son frère a perdu deux millions à la mauvaise table. Valerio Greco ne veut pas d’argent. Il veut Lena à ses côtés pour une saison, dans une maison où rien ne se ferme de l’intérieur.',
  },
  guarding_miss_ashford_qnv: {
    title: 'Protéger Miss Ashford',
    summary:
      'Première règle : ne jamais regarder sa cliente comme elle vous regarde. Quelqu’un veut la mort de la fille du sénateur, et Cole est à un baiser de ne pas entendre le coup partir.',
  },
  last_summer_at_lake_wren_qnv: {
    title: 'Dernier été à Lake Wren',
    summary:
      'Huit semaines, un ponton et le garçon qui a cessé d’écrire. Avant que la fac ne les sépare d’un océan à l’autre, Wyatt doit une réponse à Sadie, et le lac la garde pour lui.',
  },
  the_heiress_on_floor_nine_qnv: {
    title: 'L’héritière du neuvième étage',
    summary:
      'Chaque nuit, Clara nettoie la salle du conseil d’une entreprise qui lui appartient. Là-haut, quelqu’un a empoisonné son grand-père. Le seul qui la salue est son premier suspect.',
  },
  midnight_at_hotel_aurelia_qnv: {
    title: 'Minuit à l’hôtel Aurelia',
    summary:
      'Une clé, deux clients et une tempête qui a coupé la route de la côte. Ils s’accordent une nuit, sans prénoms. Le lundi, on le lui présente : c’est son nouveau patron.',
  },
  objection_my_love_qnv: {
    title: 'Objection, mon amour',
    summary:
      'Au tribunal, ils se déchirent. Dans l’ascenseur, ils se dévorent des yeux. Priya et Grant s’affrontent dans le divorce de la décennie, avec un seul bar d’hôtel entre eux.',
  },
  trouble_wears_eleven_qnv: {
    title: 'Méfie-toi du numéro onze',
    summary:
      'Skye, patineuse, a perdu ses heures de glace au profit des hockeyeurs, et patience face à leur capitaine. Il lui propose un marché : la patinoire à minuit, si elle lui apprend à ne plus tomber.',
  },
  the_christmas_boyfriend_qnv: {
    title: 'Le petit ami de Noël',
    summary:
      'Holly a promis à tout le village qu’elle viendrait accompagnée. Dans le dernier train pour le nord, il n’y a que le grand frère de son ex, étonnamment doué pour découper une oie.',
  },
  salt_on_your_skin_qnv: {
    title: 'Le sel sur ta peau',
    summary:
      'Elle est venue sur l’île vendre la maison de sa mère. Lui, la démolir. Entre eux : un mois d’août brûlant, une barque qui prend l’eau et une crique que personne d’autre ne trouve.',
  },
  a_governess_for_the_duke_qnv: {
    title: 'Une gouvernante pour le duc',
    summary:
      'Miss Hartley doit apprendre le français à deux enfants sauvages. Elle ne doit ni entrer dans l’aile est, ni répondre quand le duc de Ravensmere joue du piano à trois heures du matin.',
  },
  moonbound_qnv: {
    title: 'Liée à la lune',
    summary:
      'On a élevé Rhea pour chasser les loups. Le jour de ses vingt ans, la lune la marque comme l’une des leurs, et comme la compagne de l’alpha dont elle a juré de brûler la meute.',
  },
  bride_of_the_winter_king_qnv: {
    title: 'La fiancée du roi d’hiver',
    summary:
      'Tous les cent hivers, la vallée envoie une fiancée au palais de glace. Aucune n’en revient. Wilda part à la place de sa sœur, une torche sous sa cape et un plan pour tuer l’hiver.',
  },
  someone_sleeps_upstairs_qnv: {
    title: 'Quelqu’un dort là-haut',
    summary:
      'L’appartement au-dessus de chez Maya est vide depuis six ans. Chaque nuit à 3 h 07, quelqu’un y marche, s’arrête au-dessus de son lit et attend. Le voisin qui la croit possède une clé.',
  },
  the_widow_wore_diamonds_qnv: {
    title: 'La veuve portait des diamants',
    summary:
      'Vendredi, on a enterré le mari de Vera. Samedi, sa réputation. Dimanche, elle a mis les diamants qu’il avait volés et invité tous ses associés à dîner.',
  },
  seven_days_before_you_qnv: {
    title: 'Sept jours avant toi',
    summary:
      'Dimanche, quai quatre, Iris rencontre l’amour de sa vie. Dimanche, il meurt. Puis l’horloge de la gare remonte le temps : sept jours pour sauver un homme qui ne la connaît pas encore.',
  },
  ember_and_oath_qnv: {
    title: 'Braise et serment',
    summary:
      'Le dernier dragon a choisi sa cavalière : une voleuse enchaînée. Le prince qui l’a capturée doit lui apprendre à voler, et prier pour qu’elle ignore toujours qui a brûlé son village.',
  },
}
