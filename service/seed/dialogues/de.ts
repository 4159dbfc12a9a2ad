/*
 * Holds the German subtitle text, one template string per series, keyed by the series slug.
 * `seedDialogues` offers it under the code `de`, `writeSubtitles` picks a string by slug, and
 * `readScenes` cuts that string into scenes and lines. The scene number in a subtitle path is
 * worked out from the English text, so the scenes here have to stand in the same order and number.
 * The import is for a type and is erased at build time, so the two modules don't depend on each
 * other in a circle when they run.
 */
import type { SeriesLines } from '../dialogues'

/**
 * The layout of each string is its data format. Scenes are split at two line breaks in a row, so
 * the line between them must hold no spaces: with indentation on it, two scenes would be read as
 * one. Indentation before a line is dropped, and so is the line break after the opening backtick.
 * The type accepts any string as a key, so the compiler doesn't notice a missing or misspelt slug;
 * the test does. German must choose between "Sie" and "du" where English has just "you": in
 * guarding_miss_ashford_qnv, Celeste changes from one to the other within the first scene.
 */
export const de: SeriesLines = {
  vows_for_my_enemy_qnv: `
    Du bringst ein Messer zu unserer Hochzeit mit.
    Und du deine Familie.
    Dann lächle. Alle sehen uns zu.
    Ich hasse es, dass Weiß dir steht.

    Die Kugel war für mich bestimmt.
    Ich weiß. Ich habe ihn zielen sehen.
    Warum hast du dich dann davorgestellt?

    Ich habe geschworen, dich zu beschützen.
    Du hast gelogen.
    Nur, als ich sagte, dass ich dich hasse.

    Mein Vater hat den Befehl gegeben.
    Und mein Bruder hat die Waffe geladen.
    Dann haben wir nur noch einander.`,
  the_wrong_groom_qnv: `
    Wir kennen uns.
    Nein. An Sie würde ich mich erinnern.
    Der Nachtzug. Du hast meinen Schal behalten.
    Bitte. Morgen heirate ich deine Schwester.

    Du hast mir nie deinen Namen gesagt.
    Du warst vorher ausgestiegen.
    Ich habe eine Stunde am Gleis gewartet.

    Ich sagte Ja, weil ich dich verloren hatte.
    Sie sucht gerade die Blumen aus.
    Sag, ich soll schweigen. Dann schweige ich.

    Meine Schwester hat den Schal gefunden.
    Was hast du ihr gesagt?
    Nichts. Sie fragte, wer hineingeweint hat.`,
  signed_by_the_billionaire_qnv: `
    Klausel sieben: Niemand verliebt sich.
    Mr Crane, Sie überschätzen sich.
    Ich habe sie zu meinem Schutz geschrieben.
    Warum zittern dann Ihre Hände?

    Klausel zwölf: Jeden Freitag Abendessen.
    Letztes Mal kamen Ihr Fahrer und ein Salat.
    Heute komme ich selbst. Ohne Salat.

    Ihnen gehört das Haus neben meinem Theater.
    Von dort tropfte es in Ihres.
    Das steht nicht im Vertrag.

    Um Mitternacht ist unser Jahr vorbei.
    Dann geben Sie mir den Stift.
    Ich habe den Vertrag verbrannt, Ava.`,
  mrs_hale_for_thirty_days_qnv: `
    Tag eins. Du schläfst links.
    Ehemänner schlafen an der Tür.
    Wer sagt das?
    Deine Großmutter. Sie steht hinter dir.

    Und wie war der Antrag, mein Kind?
    Er kniete vor mir, im Regen.
    Es war ein Wartehäuschen, Oma.

    Tag neunzehn. Du liegst auf meinem Kissen.
    Dein Kissen kam zu mir.
    Regel drei, June.

    Ich habe vor zwei Wochen unterschrieben.
    Warum hast du nichts gesagt?
    Ihr hattet gerade aufgehört zu spielen.`,
  boyfriend_by_contract_qnv: `
    Seite zwei: kein Kuss ohne Zeugen.
    Die Katze sieht zu.
    Die Katze kann nichts unterschreiben.
    Dann ändern wir Seite zwei.

    Seite fünf: ein Nachtisch, zwei Löffel.
    Ich habe keine Seite fünf geschrieben.
    Aber ich. Gestern Nacht.

    Warum bist du hier? Niemand sieht zu.
    Ich weiß. Ich habe nachgesehen.
    Dann steht das nicht im Vertrag.

    Hier steht, dass am Freitag Schluss ist.
    Ich kann meine Schrift nicht lesen.
    Gut. Ich auch nicht.`,
  collateral_heart_qnv: `
    Mein Bruder schuldet dir etwas, nicht ich.
    Von Feiglingen nehme ich nichts.
    Und wenn ich fliehe?
    Dann hoffentlich zu mir.

    Keine Tür lässt sich von innen abschließen.
    Von außen auch nicht.
    Ich könnte also gehen?

    Seit Mitternacht stehst du am Tor.
    Es war offen.
    Es war immer offen, Lena.

    Mein Bruder sitzt wieder an deinem Tisch.
    Er hat wieder deinen Namen gesetzt.
    Dann gib mir Karten.`,
  guarding_miss_ashford_qnv: `
    Bleiben Sie hinter mir, Miss Ashford.
    Celeste. Sie haben mich weinen sehen.
    Ich habe nichts gesehen. Das ist mein Beruf.
    Dann sieh mich jetzt an.

    Der Schuss kam von Ihrem eigenen Balkon.
    Den Schlüssel hat nur meine Familie.
    Genau das macht mir Sorgen.

    Du hast die Kugel selbst herausgeholt?
    Ich habe Übung.
    Halt still. Jetzt bin ich dran.

    Ihr Vater hat mich gerade entlassen.
    Dann bist du nicht mehr im Dienst.
    Nein, Celeste. Nicht mehr.`,
  last_summer_at_lake_wren_qnv: `
    Ich habe dir neunzehn Briefe geschrieben.
    Ich habe jeden hundertmal gelesen.
    Warum hast du dann nicht geantwortet?
    Frag den See. Er weiß es.

    Unter dem Steg liegt eine Blechdose.
    Lass sie da unten, Sadie.
    Es steht mein Name drauf.

    Du hast geantwortet. Neunzehnmal.
    Ich habe mich nie getraut, sie abzuschicken.
    Hier steht, dass du mich liebst.

    Morgen gehst du nach Osten, ich nach Westen.
    Dann schreib mir.
    Nein. Ich habe das College gewechselt.`,
  the_heiress_on_floor_nine_qnv: `
    Da ist noch ein Fleck.
    Den haben die Prüfer auch übersehen, Sir.
    Wer sind Sie wirklich?
    Die, die Ihr Gehalt unterschreibt.

    Warum wischen Sie dann den Boden?
    Vor einer Putzfrau flüstert niemand.
    Und was haben Sie gehört?

    Hier wurde Großvaters letzter Tee gemacht.
    Ich habe ihn selbst aufgebrüht.
    Ich weiß. Darum frage ich Sie.

    Das Gift war für mich bestimmt.
    Jemand hat die Tassen vertauscht.
    Clara, die Tür. Wir sind nicht allein.`,
  midnight_at_hotel_aurelia_qnv: `
    Noch ein Zimmer. Ein Bett.
    Keine Namen. Kein Montag.
    Und wenn ich einen Montag will?
    Dann hör nicht auf zu reden.

    Das ist Mr Stone, Ihr neuer Chef.
    Sehr erfreut.
    Sie haben im Hotel einen Ohrring vergessen.

    Seite neun braucht Ihre Unterschrift.
    Sie braucht eine geschlossene Tür.
    Mr Stone, die Wände sind aus Glas.

    Ich habe gekündigt.
    Sie sind erst drei Wochen hier.
    Drei Wochen zu lang als dein Chef.`,
  objection_my_love_qnv: `
    Einspruch. Die Gegenseite starrt.
    Abgelehnt. Sie hat angefangen.
    Ich mache Sie da drin fertig.
    Vorher Abendessen?

    Sie haben meinen Lieblingswein bestellt.
    Man muss seine Gegnerin kennen.
    Dann wissen Sie, dass ich immer gewinne.

    Der Aufzug steckt fest.
    Sie haben auf den Knopf gedrückt, Sterling.
    Ich habe das Recht zu schweigen.

    Unsere Mandanten wollen wieder heiraten.
    Wen denn?
    Einander. Wir haben beide verloren.`,
  trouble_wears_eleven_qnv: `
    Das ist mein Eis, Nummer elf.
    Dann bring mir bei, nicht zu fallen.
    Lektion eins: Lass die Bande los.
    Nur, wenn ich mich an dir festhalten darf.

    Mitternacht war vor einer Stunde.
    Ich habe Kakao dabei. Und es tut mir leid.
    Schlittschuhe an. Der Kakao bleibt bei mir.

    Du bist seit letztem Winter nicht gesprungen.
    Ich bin vor neuntausend Leuten gestürzt.
    Heute sehe nur ich zu.

    Mein Finale ist am Tag deines Spiels.
    Ich weiß. Ich habe die Elf abgegeben.
    Du hast was?`,
  the_christmas_boyfriend_qnv: `
    Bitte tu so, als würdest du mich mögen.
    Wie lange?
    Bis die Gans gegessen ist.
    Holly, das ist eine sehr große Gans.

    Mama hat uns ein Zimmer gegeben.
    Und ein sehr kleines Bett.
    Es sind zwei Nächte, Ben. Luft anhalten.

    Mein Ex steht vor der Tür.
    Dein Ex ist mein kleiner Bruder.
    Schnell. Nimm meine Hand.

    Dein Zug ist seit einer Stunde weg.
    Ich weiß. Ich habe ihn gehört.
    Und hast weiter Kartoffeln geschält?`,
  salt_on_your_skin_qnv: `
    Du wolltest mein Haus abreißen.
    Ich wollte eine Woche bleiben.
    Es sind fünf geworden.
    Die Flut bringt mich immer zurück.

    Dein Boot hat ein Leck.
    Es ist deins. Ich rudere nur.
    Dann schwimm. Wer verliert, kocht.

    Sonst kennt keiner diese Bucht?
    Meine Mutter. Und ein Mann.
    Wie hieß er?

    Auf dem Foto ist mein Vater.
    Sie hat es dreißig Jahre aufgehoben.
    Und das Haus. Für ihn.`,
  a_governess_for_the_duke_qnv: `
    Dieser Flügel ist Ihnen verboten.
    Ihr Klavier hat gerufen, Euer Gnaden.
    Seit zehn Jahren hat niemand darauf gespielt.
    Und wer spielt jetzt gerade?

    Die Kinder singen beim Frühstück.
    Auf Französisch, Euer Gnaden.
    Sie schwiegen seit dem Tod ihrer Mutter.

    Wer ist auf dem Bild, das zur Wand schaut?
    Das einer Frau, die mir vertraut hat.
    Dann lassen Sie sie das Zimmer wieder sehen.

    Meine Schwester will, dass Sie morgen gehen.
    Und was wollen Sie?
    Spielen Sie. Wecken Sie das ganze Haus.`,
  moonbound_qnv: `
    Ich bin gekommen, um dich zu töten, Alpha.
    Der Mond hat andere Pläne.
    Was ist das für ein Zeichen?
    Meines. Und ich trage deines.

    Mein Vater wird mit Silber kommen.
    Soll er. Du bist jetzt eine von uns.
    Ich gehöre niemandem.

    Du bist letzte Nacht mit dem Rudel gelaufen.
    Ich weiß nichts mehr davon.
    Du hast gelacht, Rhea.

    Die Jäger wissen, wo wir schlafen.
    Wer hat es ihnen verraten?
    Ich. Bevor ich dich kannte.`,
  bride_of_the_winter_king_qnv: `
    Du bist nicht die versprochene Braut.
    Du bist nicht das versprochene Ungeheuer.
    Lösch die Fackel.
    Erst, wenn dir warm ist.

    Wo sind die anderen Bräute?
    Hinter den Bergen, wo es warm ist.
    Du hast sie gehen lassen?

    Du wolltest meinen Palast verbrennen.
    Ja. Dann sah ich dich frieren.
    Das hat hundert Jahre lang niemand bemerkt.

    Endet der Winter, endest auch du.
    Zünde die Fackel an, Wilda.
    Nicht ohne dich.`,
  someone_sleeps_upstairs_qnv: `
    Hör doch. Da ist es wieder.
    Da wohnt seit sechs Jahren niemand.
    Wer hat dann gerade das Licht angemacht?
    Maya. Schließ die Tür ab.

    Ich habe einen Schlüssel zu der Wohnung.
    Seit wann?
    Seit der Nacht, in der sie verschwand.

    Das Bett hier oben ist noch warm.
    Fass nichts an.
    Daniel, auf dem Foto bin ich.

    Es ist 3:07 Uhr. Wo bist du?
    Auf der Treppe. Ich komme runter.
    Wer steht dann neben mir?`,
  the_widow_wore_diamonds_qnv: `
    Mein Beileid, Mrs Castellan.
    Setzen Sie sich. Sie essen seinen Nachtisch.
    Diese Diamanten sind gestohlen.
    Einer von Ihnen wird mir sagen, von wem.

    Ihr Mann hatte vier Partner.
    Drei sind zum Essen gekommen.
    Und wo ist der vierte?

    Ich trage die Beweise, Inspektor.
    Diese Steine sind aus Glas.
    Eben. Wer hat also die echten?

    Wir haben den Sarg geöffnet.
    Lassen Sie mich raten. Er war leer.
    Seit wann wissen Sie das?`,
  seven_days_before_you_qnv: `
    Du kennst mich noch nicht.
    Sagst du das hier zu jedem?
    Nur zu dem, den ich am Sonntag verliere.
    Dann haben wir bis Sonntag.

    Nimm morgen nicht den Zug um 8:14 Uhr.
    Woher kennst du meinen Zug?
    Ich habe ihn schon mit dir verpasst.

    Du sagtest, ich küsse dich am Freitag.
    Es ist erst Donnerstag.
    Dann habe ich gerade die Zukunft geändert.

    Geh heute nicht auf Gleis vier.
    Und wo wirst du sein?
    An deiner Stelle.`,
  ember_and_oath_qnv: `
    Der Drache verneigt sich vor einer Diebin.
    Nimm mir die Ketten ab, Prinz.
    Schwöre, dass du uns nicht verbrennst.
    Ich verbrenne nur, was mich belügt.`,
}
