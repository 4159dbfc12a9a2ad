/*
 * Supplies the Italian wording of the same series as a constant table of multi-line strings, one
 * string per series key. Within a string, line order carries the conversation and empty lines
 * divide it into exchanges, matching the French and Dutch tables group for group. Nothing is
 * computed here: the annotation lets the compiler check the object against SeriesLines, while the
 * line counts inside the strings are plain text that the compiler cannot check. Adding, dropping
 * or merging a spoken line in this table alone would shift the later lines out of step with the
 * other two languages without any compile error.
 */
import type { SeriesLines } from '../dialogues'

/**
 * Italian marks register and gender that a rewording must keep. Formal pairs use "lei" and its
 * verb forms, and a switch to "tu" is part of the scene: in guarding_miss_ashford_qnv, "Mi ha
 * vista piangere" is followed two lines later by "guardami adesso". Participles fix who speaks or
 * is addressed, as in "Sono venuta a ucciderti" or "ti avrei baciata". In
 * mrs_hale_for_thirty_days_qnv the closing "Avevate" is plural because the answer is about the
 * couple, although the question before it addresses one person. Clock times are written 3:07 and
 * 8:14, so a colon can also sit between digits.
 */
export const it: SeriesLines = {
  vows_for_my_enemy_qnv: `
    Hai portato un coltello al nostro matrimonio.
    E tu la tua famiglia.
    Allora sorridi. Ci guardano tutti.
    Odio che il bianco ti stia così bene.

    Quel proiettile era per me.
    Lo so. L’ho visto mirare.
    E perché ti sei messo davanti?

    Ho giurato di proteggerti. Davanti a un prete.
    Mentivi.
    Solo quando ho detto che ti odio.

    È stato mio padre a dare l’ordine.
    E mio fratello a caricare l’arma.
    Allora ci resta solo l’uno l’altra.`,
  the_wrong_groom_qnv: `
    Ci siamo già visti.
    No. Mi ricorderei di lei.
    Il treno di notte. Hai tenuto la mia sciarpa.
    Ti prego. Domani sposo tua sorella.

    Non mi hai mai detto il tuo nome.
    Sei scesa troppo presto.
    Ho aspettato un’ora su quel binario.

    Le ho detto sì perché avevo perso te.
    In questo momento sceglie i fiori.
    Dimmi di tacere e tacerò.

    Mia sorella ha trovato la sciarpa.
    Che cosa le hai detto?
    Niente. Ha chiesto chi ci ha pianto dentro.`,
  signed_by_the_billionaire_qnv: `
    Clausola sette: vietato innamorarsi.
    Signor Crane, lei si lusinga.
    L’ho scritta per proteggermi.
    Allora perché le tremano le mani?

    Clausola dodici: cena ogni venerdì.
    Venerdì ha mandato l’autista e un’insalata.
    Stasera vengo io. Senza insalata.

    Ha comprato la casa accanto al mio teatro.
    Il suo tetto gocciolava nel vostro.
    Non è nel contratto.

    Il nostro anno finisce a mezzanotte.
    Allora mi dia la penna.
    Ho bruciato il contratto, Ava.`,
  mrs_hale_for_thirty_days_qnv: `
    Primo giorno. Tu dormi a sinistra.
    I mariti dormono vicino alla porta.
    Chi lo dice?
    Tua nonna. È dietro di te.

    E come te l’ha chiesto, cara?
    In ginocchio, sotto la pioggia.
    Era una pensilina, nonna.

    Giorno diciannove. Sei sul mio cuscino.
    È venuto lui da me.
    Regola tre, June.

    Ho firmato due settimane fa.
    E perché non hai detto niente?
    Avevate appena smesso di fingere.`,
  boyfriend_by_contract_qnv: `
    Pagina due: niente baci senza testimoni.
    Il gatto ci guarda.
    Il gatto non può firmare niente.
    Allora cambiamo la pagina due.

    Pagina cinque: un dolce, due cucchiai.
    Non ho mai scritto una pagina cinque.
    Io sì. Stanotte.

    Perché sei qui? Non ci guarda nessuno.
    Lo so. Ho controllato.
    Allora questo non è nel contratto.

    Qui dice che venerdì è finita.
    Non riesco a leggere la mia scrittura.
    Bene. Nemmeno io.`,
  collateral_heart_qnv: `
    È mio fratello in debito con te, non io.
    Dai codardi non prendo niente.
    E se scappo?
    Allora spero che tu scappi da me.

    Qui nessuna porta si chiude dall’interno.
    Nemmeno dall’esterno.
    Quindi potrei andarmene?

    Sei al cancello da mezzanotte.
    Era aperto.
    È sempre stato aperto, Lena.

    Mio fratello è di nuovo al tuo tavolo.
    Ha puntato di nuovo il tuo nome.
    Allora dai le carte anche a me.`,
  guarding_miss_ashford_qnv: `
    Resti dietro di me, signorina Ashford.
    Celeste. Mi ha vista piangere.
    Non ho visto niente. È il mio lavoro.
    Allora guardami adesso.

    Lo sparo veniva dal suo balcone.
    Solo la mia famiglia ha la chiave.
    È questo che mi preoccupa.

    Hai tolto il proiettile da solo?
    Ho una certa pratica.
    Fermo. Stavolta tocca a me.

    Suo padre mi ha appena licenziato.
    Allora non sei più in servizio.
    No, Celeste. Non più.`,
  last_summer_at_lake_wren_qnv: `
    Ti ho scritto diciannove lettere.
    Le ho lette cento volte ciascuna.
    Allora perché hai smesso di rispondere?
    Chiedilo al lago. Lui lo sa.

    C’è una scatola di latta sotto il pontile.
    Lasciala laggiù, Sadie.
    C’è scritto il mio nome.

    Hai risposto. Tutte e diciannove le volte.
    Non ho mai avuto il coraggio di spedirle.
    Qui dice che mi ami.

    Domani tu vai a est e io a ovest.
    Allora scrivimi.
    No. Ho cambiato università.`,
  the_heiress_on_floor_nine_qnv: `
    Le è sfuggita una macchia.
    Anche ai revisori, signore.
    Chi è lei veramente?
    Quella che firma il suo stipendio.

    Allora perché lava il pavimento?
    Nessuno sussurra davanti a chi pulisce.
    E che cosa ha sentito?

    L’ultimo tè di mio nonno è stato fatto qui.
    L’ho preparato io quella sera.
    Lo so. Per questo lo chiedo a lei.

    Il veleno era per me.
    Qualcuno ha scambiato le tazze.
    Clara, la porta. Non siamo soli.`,
  midnight_at_hotel_aurelia_qnv: `
    Resta una camera. Un letto.
    Niente nomi. Niente lunedì.
    E se volessi un lunedì?
    Allora non smettere di parlare.

    Il signor Stone, il suo nuovo direttore.
    Piacere di conoscerla.
    Ha lasciato un orecchino in hotel.

    A pagina nove serve la sua firma.
    Serve una porta chiusa.
    Signor Stone, le pareti sono di vetro.

    Ho dato le dimissioni.
    È qui da tre settimane.
    Tre settimane di troppo come tuo capo.`,
  objection_my_love_qnv: `
    Obiezione. La controparte mi fissa.
    Respinta. Ha cominciato lei.
    Là dentro la distruggerò.
    Prima ceniamo?

    Ha ordinato il mio vino preferito.
    Bisogna conoscere l’avversario.
    Allora sa che vinco sempre.

    L’ascensore è bloccato.
    Ha premuto lei il pulsante, Sterling.
    Ho il diritto di restare in silenzio.

    I nostri clienti vogliono risposarsi.
    Con chi?
    Tra loro. Abbiamo perso tutti e due.`,
  trouble_wears_eleven_qnv: `
    Questo ghiaccio è mio, numero undici.
    Allora insegnami a non cadere.
    Lezione uno: lascia la balaustra.
    Solo se posso tenermi a te.

    Mezzanotte era un’ora fa.
    Porto cioccolata e tante scuse.
    Metti i pattini. La cioccolata resta a me.

    Non salti dall’inverno scorso.
    Sono caduta davanti a novemila persone.
    Stasera ci sono solo io.

    La mia finale è il giorno della tua partita.
    Lo so. Ho ceduto il numero undici.
    Che cosa hai fatto?`,
  the_christmas_boyfriend_qnv: `
    Ti prego, fingi che io ti piaccia.
    Per quanto tempo?
    Finché l’oca non è finita.
    Holly, è un’oca molto grande.

    Mia madre ci ha dato una camera sola.
    E un letto molto piccolo.
    Sono due notti, Ben. Trattieni il fiato.

    Il mio ex è alla porta.
    Il tuo ex è il mio fratellino.
    Presto. Dammi la mano.

    Il tuo treno è partito un’ora fa.
    Lo so. L’ho sentito.
    E hai continuato a pelare patate?`,
  salt_on_your_skin_qnv: `
    Sei venuto a demolire la mia casa.
    Ero venuto per una settimana.
    Ne sono passate cinque.
    La marea mi riporta sempre qui.

    La tua barca fa acqua.
    È la tua. Io remo soltanto.
    Allora nuota. L’ultimo cucina.

    Nessun altro conosce questa baia?
    Mia madre. E un uomo.
    Come si chiamava?

    Quello nella foto è mio padre.
    L’ha conservata per trent’anni.
    E anche la casa. Per lui.`,
  a_governess_for_the_duke_qnv: `
    Quest’ala le è vietata.
    Il suo pianoforte chiamava, Vostra Grazia.
    Nessuno lo suona da dieci anni.
    E allora chi sta suonando adesso?

    I bambini cantano a colazione.
    In francese, Vostra Grazia.
    Non cantavano da quando è morta la madre.

    Di chi è il ritratto girato verso il muro?
    Di una donna che si fidava di me.
    Allora le lasci rivedere la stanza.

    Mia sorella vuole che lei parta domani.
    E lei che cosa vuole?
    Suoni. Svegli tutta la casa.`,
  moonbound_qnv: `
    Sono venuta a ucciderti, Alfa.
    La luna ha altri piani.
    Che cos’è questo segno?
    Il mio. E io porto il tuo.

    Mio padre verrà con l’argento.
    Che venga. Ora sei una di noi.
    Non appartengo a nessuno.

    Stanotte hai corso con il branco.
    Non ricordo niente.
    Ridevi, Rhea.

    I cacciatori sanno dove dormiamo.
    Chi gliel’ha detto?
    Io. Prima di conoscerti.`,
  bride_of_the_winter_king_qnv: `
    Non sei la sposa promessa.
    Non sei il mostro promesso.
    Spegni la torcia.
    Non prima che tu abbia caldo.

    Dove sono le altre spose?
    Oltre i monti, dove fa caldo.
    Le hai lasciate andare?

    Volevi bruciare il mio palazzo.
    Sì. Poi ti ho visto tremare.
    Nessuno se n’era accorto in cent’anni.

    Se finisce l’inverno, finisci anche tu.
    Accendi la torcia, Wilda.
    Non senza di te.`,
  someone_sleeps_upstairs_qnv: `
    Ascolta. Eccolo di nuovo.
    Lì non abita nessuno da sei anni.
    E allora chi ha appena acceso la luce?
    Maya. Chiudi a chiave la porta.

    Ho una chiave di quell’appartamento.
    Da quando?
    Dalla notte in cui lei è scomparsa.

    Il letto quassù è ancora caldo.
    Non toccare niente.
    Daniel, in questa foto ci sono io.

    Sono le 3:07. Dove sei?
    Sulle scale. Sto scendendo.
    E allora chi c’è accanto a me?`,
  the_widow_wore_diamonds_qnv: `
    Le mie condoglianze, signora Castellan.
    Si sieda. Sta mangiando il suo dolce.
    Quei diamanti sono rubati.
    Uno di voi mi dirà a chi.

    Suo marito aveva quattro soci.
    Tre sono venuti a cena.
    E dov’è il quarto?

    Indosso le prove, ispettore.
    Quelle pietre sono di vetro.
    Appunto. E chi ha quelle vere?

    Abbiamo aperto la bara.
    Mi lasci indovinare. Era vuota.
    Da quando lo sa?`,
  seven_days_before_you_qnv: `
    Non mi conosci ancora.
    Lo dici a tutti qui?
    Solo a chi perderò domenica.
    Allora abbiamo tempo fino a domenica.

    Domani non prendere il treno delle 8:14.
    Come fai a sapere qual è il mio treno?
    L’ho già perso insieme a te.

    Hai detto che ti avrei baciata venerdì.
    È solo giovedì.
    Allora ho appena cambiato il futuro.

    Oggi sta’ lontano dal binario quattro.
    E tu dove sarai?
    Al tuo posto.`,
  ember_and_oath_qnv: `
    Il drago si inchina a una ladra.
    Toglimi le catene, principe.
    Giura che non ci brucerai.
    Brucio solo ciò che mi mente.`,
}
