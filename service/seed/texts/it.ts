/*
 * Provides Italian titles and summaries for 21 series in a single object literal keyed by series.
 * Nothing here runs apart from creating that object, once per module load, and the importing
 * modules then share the same instance. Data flows one way: a caller takes the key it already uses
 * for a series, indexes the table and gets a pair of display strings. The imported SeriesTexts
 * type is the contract between this table and its siblings, since all six language tables are
 * annotated with it and can therefore be handled by the same code.
 */
import type { SeriesTexts } from '../catalogue'

/**
 * The export is named after the language code, and 'it' is also the global function that common
 * JavaScript test runners offer. A test module that imports this table under its own name shadows
 * that global and can no longer call it, so an alias is needed there. Inside the strings the
 * apostrophe is the curly ’, as in 'Un’istitutrice per il duca', because a straight one would
 * close the literal. It also counts differently by unit: 'L’ultima estate a Lake Wren' has a
 * length of 27 in JavaScript but takes 29 bytes in UTF-8, as ’ alone needs three. That matters
 * wherever a limit is set in bytes.
 */
export const it: SeriesTexts = {
  vows_for_my_enemy_qnv: {
    title: 'Promesse al mio nemico',
    summary:
      'Due famiglie, una guerra, un matrimonio. Isla sposa Dante Corvane per fermare il sangue, con un coltello nel bouquet. Poi lui si prende una pallottola destinata a lei.',
  },
  the_wrong_groom_qnv: {
    title: 'Lo sposo sbagliato',
    summary:
      'Nora organizza matrimoni e non piange mai. Stavolta la sposa è sua sorella, e lo sposo è lo sconosciuto del treno notturno per Vienna che Nora non riesce a dimenticare.',
  },
  signed_by_the_billionaire_qnv: {
    title: 'Firmato dal miliardario',
    summary:
      'Ava gli vende un anno della sua vita per salvare il teatro del padre. Il contratto ha quaranta clausole. Innamorarsi di Sebastian Crane le viola tutte.',
  },
  mrs_hale_for_thirty_days_qnv: {
    title: 'Signora Hale per trenta giorni',
    summary:
      'A Theo Hale serve una moglie finché la nonna non firma il testamento. A June serve l’affitto. Le regole: un letto, due cuscini e nessuno s’innamora prima del trentesimo giorno.',
  },
  boyfriend_by_contract_qnv: {
    title: 'Fidanzato a contratto',
    summary:
      'Pagina uno: tenersi per mano in pubblico. Pagina due: mai un bacio senza testimoni. Il contratto l’ha scritto Mia, e ora cerca la pagina che le permette di tenerselo.',
  },
  collateral_heart_qnv: {
    title: 'Cuore in pegno',
    summary:
      'Suo fratello ha perso due milioni al tavolo sbagliato. Valerio Greco non vuole i soldi. Vuole Lena accanto a sé per una stagione, in una casa dove nessuna porta si chiude dall’interno.',
  },
  guarding_miss_ashford_qnv: {
    title: 'Proteggere Miss Ashford',
    summary:
      'Regola numero uno: mai guardare la cliente come lei guarda te. Qualcuno vuole morta la figlia del senatore, e a Cole basta un bacio per non sentire lo sparo.',
  },
  last_summer_at_lake_wren_qnv: {
    title: 'L’ultima estate a Lake Wren',
    summary:
      'Otto settimane, un pontile e il ragazzo che ha smesso di rispondere. Prima che l’università li porti su due coste diverse, Wyatt deve una risposta a Sadie, e il lago la custodisce.',
  },
  the_heiress_on_floor_nine_qnv: {
    title: 'L’ereditiera del nono piano',
    summary:
      'Ogni notte Clara lava la sala riunioni dell’azienda che è sua. Qualcuno lassù ha avvelenato suo nonno. L’unico che saluta la donna delle pulizie è il primo dei sospettati.',
  },
  midnight_at_hotel_aurelia_qnv: {
    title: 'Mezzanotte all’Hotel Aurelia',
    summary:
      'Una chiave, due ospiti e una tempesta che ha chiuso la litoranea. Si accordano per una notte senza nomi. Lunedì glielo presentano: è il suo nuovo capo.',
  },
  objection_my_love_qnv: {
    title: 'Obiezione, amore mio',
    summary:
      'In aula si sbranano. In ascensore non riescono a smettere di guardarsi. Priya e Grant sono avversari nel divorzio del decennio, con un solo bar d’albergo tra loro.',
  },
  trouble_wears_eleven_qnv: {
    title: 'Guai in maglia undici',
    summary:
      'La pattinatrice Skye ha perso le sue ore sul ghiaccio per colpa della squadra di hockey, e la pazienza per colpa del capitano. Lui propone: la pista a mezzanotte, se lei gli insegna a non cadere.',
  },
  the_christmas_boyfriend_qnv: {
    title: 'Il fidanzato di Natale',
    summary:
      'Holly ha detto a tutto il paese che porterà qualcuno. Sull’ultimo treno per il nord c’è solo il fratello maggiore del suo ex, sorprendentemente bravo a tagliare l’oca.',
  },
  salt_on_your_skin_qnv: {
    title: 'Sale sulla tua pelle',
    summary:
      'Lei è venuta sull’isola per vendere la casa di sua madre. Lui per demolirla. Tra loro un agosto rovente, una barca che fa acqua e una baia che nessun altro sa trovare.',
  },
  a_governess_for_the_duke_qnv: {
    title: 'Un’istitutrice per il duca',
    summary:
      'Miss Hartley deve insegnare il francese a due bambini selvaggi. Non deve entrare nell’ala est, né rispondere quando il duca di Ravensmere suona il piano alle tre di notte.',
  },
  moonbound_qnv: {
    title: 'Legata alla luna',
    summary:
      'Rhea è cresciuta per cacciare i lupi. Il giorno dei suoi vent’anni la luna la segna come una di loro, e come compagna dell’alfa di cui ha giurato di bruciare il branco.',
  },
  bride_of_the_winter_king_qnv: {
    title: 'La sposa del re d’inverno',
    summary:
      'Ogni cento inverni la valle manda una sposa al palazzo di ghiaccio, e nessuna ritorna. Wilda va al posto della sorella, con una torcia sotto il mantello e un piano per finire l’inverno.',
  },
  someone_sleeps_upstairs_qnv: {
    title: 'Qualcuno dorme di sopra',
    summary:
      'L’appartamento sopra Maya è vuoto da sei anni. Ogni notte alle 3:07 qualcuno lo attraversa, si ferma sopra il suo letto e aspetta. Il vicino che le crede ha una chiave.',
  },
  the_widow_wore_diamonds_qnv: {
    title: 'La vedova portava i diamanti',
    summary:
      'Venerdì hanno sepolto il marito di Vera, sabato il suo buon nome. Domenica lei ha indossato i diamanti che lui aveva rubato e ha invitato a cena tutti i suoi soci.',
  },
  seven_days_before_you_qnv: {
    title: 'Sette giorni prima di te',
    summary:
      'Domenica Iris incontra l’amore della sua vita al binario quattro. Domenica lui muore. Poi l’orologio della stazione torna indietro: sette giorni per salvare un uomo che ancora non la conosce.',
  },
  ember_and_oath_qnv: {
    title: 'Brace e giuramento',
    summary:
      'L’ultimo drago ha scelto chi lo cavalcherà: una ladra in catene. Il principe che l’ha catturata deve insegnarle a volare, e pregare che non scopra mai chi ha bruciato il suo villaggio.',
  },
}
