/*
 * Holds the Polish dialogue for a set of series as one constant, with a series key on the left and
 * a single multi-line string on the right. Nothing is computed here: the text is fixed when the
 * module loads, and the structure lives inside the strings, where a line break separates
 * utterances and a blank line separates exchanges. Speakers are not labelled, so the order of the
 * lines is the only thing that tells who answers whom. The import is type-only and is erased when
 * compiled, so this module loads nothing from '../dialogues' at run time and cannot form a runtime
 * import cycle with it.
 */
import type { SeriesLines } from '../dialogues'

/**
 * Template literals keep whitespace, so a value starts with a newline and its lines carry four
 * leading spaces; re-indenting changes the data. Entries have 4 + 3 + 3 + 3 = 13 lines of text,
 * except ember_and_oath_qnv, which is one exchange of four. Joining two lines or dropping a blank
 * one shifts everything after it. Polish inflects names in direct address (Ava becomes "Avo", Lena
 * "Leno", Daniel "Danielu"), so a plain search for the base name misses them. Verbs also show
 * gender: "Czekałam" is a woman speaking, "Widziałem" a man, so swapping speakers means rewriting
 * the verbs.
 */
export const pl: SeriesLines = {
  vows_for_my_enemy_qnv: `
    Przyniosłaś nóż na nasz ślub.
    A ty swoją rodzinę.
    Więc się uśmiechaj. Wszyscy patrzą.
    Nienawidzę tego, jak ci ładnie w bieli.

    Ta kula była dla mnie.
    Wiem. Widziałem, jak celował.
    To czemu mnie zasłoniłeś?

    Przysięgałem cię chronić. Przed księdzem.
    Kłamałeś.
    Tylko wtedy, gdy mówiłem, że cię nienawidzę.

    To mój ojciec wydał rozkaz.
    A mój brat naładował broń.
    Więc mamy już tylko siebie.`,
  the_wrong_groom_qnv: `
    My się znamy.
    Nie. Pana bym zapamiętała.
    Nocny pociąg. Zatrzymałaś mój szalik.
    Proszę. Jutro żenię się z twoją siostrą.

    Nigdy nie powiedziałeś mi, jak masz na imię.
    Wysiadłaś za wcześnie.
    Czekałam godzinę na tamtym peronie.

    Zgodziłem się, bo straciłem ciebie.
    Ona właśnie wybiera kwiaty.
    Każ mi milczeć, a zamilknę.

    Siostra znalazła szalik.
    Co jej powiedziałaś?
    Nic. Spytała, kto w niego płakał.`,
  signed_by_the_billionaire_qnv: `
    Punkt siódmy: żadnego zakochiwania się.
    Panie Crane, pochlebia pan sobie.
    Napisałem to dla własnej ochrony.
    To czemu drżą panu ręce?

    Punkt dwunasty: kolacja w każdy piątek.
    Ostatnio przyjechał pana szofer z sałatką.
    Dziś przyjechałem osobiście. Bez sałatki.

    Kupił pan dom obok mojego teatru.
    Ciekło z niego na pani scenę.
    Tego nie ma w umowie.

    Nasz rok kończy się o północy.
    Więc proszę mi dać pióro.
    Spaliłem umowę, Avo.`,
  mrs_hale_for_thirty_days_qnv: `
    Dzień pierwszy. Śpisz po lewej.
    Mężowie śpią od strony drzwi.
    Kto tak mówi?
    Twoja babcia. Stoi za tobą.

    A jak ci się oświadczył, kochanie?
    Na kolanie, w deszczu.
    To był przystanek, babciu.

    Dzień dziewiętnasty. To moja poduszka.
    Sama do mnie przyszła.
    Zasada trzecia, June.

    Podpisałam dwa tygodnie temu.
    To czemu nic nie mówiłaś?
    Akurat przestaliście udawać.`,
  boyfriend_by_contract_qnv: `
    Strona druga: bez świadków żadnych pocałunków.
    Kot patrzy.
    Kot niczego nie podpisze.
    To zmieńmy stronę drugą.

    Strona piąta: jeden deser, dwie łyżeczki.
    Nie pisałam żadnej strony piątej.
    Ja napisałem. Wczoraj w nocy.

    Czemu tu jesteś? Nikt nie patrzy.
    Wiem. Sprawdziłem.
    Więc tego nie ma w umowie.

    Tu jest napisane, że w piątek koniec.
    Nie umiem odczytać własnego pisma.
    To dobrze. Ja też nie.`,
  collateral_heart_qnv: `
    To mój brat jest ci winien, nie ja.
    Od tchórzy nic nie biorę.
    A jeśli ucieknę?
    To mam nadzieję, że do mnie.

    Tu żadne drzwi nie zamykają się od środka.
    Od zewnątrz też nie.
    Więc mogłabym odejść?

    Od północy stoisz przy bramie.
    Była otwarta.
    Zawsze była otwarta, Leno.

    Mój brat znów siedzi przy twoim stole.
    Znów postawił twoje imię.
    Więc rozdaj i mnie.`,
  guarding_miss_ashford_qnv: `
    Proszę stać za mną, panno Ashford.
    Celeste. Widział pan, jak płaczę.
    Nic nie widziałem. Taka praca.
    To spójrz na mnie teraz.

    Strzał padł z pani własnego balkonu.
    Klucz ma tylko moja rodzina.
    Właśnie to mnie martwi.

    Sam wyjąłeś kulę?
    Mam wprawę.
    Nie ruszaj się. Teraz moja kolej.

    Pani ojciec właśnie mnie zwolnił.
    Więc nie jesteś już na służbie.
    Nie, Celeste. Już nie.`,
  last_summer_at_lake_wren_qnv: `
    Napisałam do ciebie dziewiętnaście listów.
    Każdy czytałem sto razy.
    To czemu przestałeś odpisywać?
    Zapytaj jezioro. Ono wie.

    Pod pomostem jest blaszane pudełko.
    Zostaw je tam, Sadie.
    Jest na nim moje imię.

    Odpisałeś. Dziewiętnaście razy.
    Nigdy nie odważyłem się ich wysłać.
    Tu jest napisane, że mnie kochasz.

    Jutro ty na wschód, a ja na zachód.
    To pisz do mnie.
    Nie. Zmieniłem uczelnię.`,
  the_heiress_on_floor_nine_qnv: `
    Została pani plama.
    Kontrolerzy też jej nie zauważyli.
    Kim pani naprawdę jest?
    Tą, która podpisuje pana pensję.

    To czemu myje pani podłogę?
    Przy sprzątaczce nikt nie szepcze.
    I co pani usłyszała?

    Tu zaparzono ostatnią herbatę dziadka.
    Sam ją wtedy zaparzyłem.
    Wiem. Dlatego pytam pana.

    Trucizna była dla mnie.
    Ktoś zamienił filiżanki.
    Claro, drzwi. Nie jesteśmy sami.`,
  midnight_at_hotel_aurelia_qnv: `
    Został jeden pokój. Jedno łóżko.
    Bez imion. Bez poniedziałku.
    A jeśli chcę poniedziałku?
    To nie przestawaj mówić.

    To pan Stone, pani nowy dyrektor.
    Miło mi.
    Zostawiła pani kolczyk w hotelu.

    Strona dziewiąta czeka na pana podpis.
    Czeka na zamknięte drzwi.
    Panie Stone, ściany są ze szkła.

    Złożyłem wypowiedzenie.
    Jest pan tu trzy tygodnie.
    O trzy tygodnie za długo jako twój szef.`,
  objection_my_love_qnv: `
    Sprzeciw. Strona przeciwna się gapi.
    Oddalam. To ona zaczęła.
    Zniszczę tam pana.
    Najpierw kolacja?

    Zamówił pan moje ulubione wino.
    Trzeba znać przeciwnika.
    Więc wie pan, że zawsze wygrywam.

    Winda stanęła.
    To pan nacisnął guzik, Sterling.
    Mam prawo milczeć.

    Nasi klienci znów chcą wziąć ślub.
    Z kim?
    Ze sobą. Oboje przegraliśmy.`,
  trouble_wears_eleven_qnv: `
    To mój lód, jedenastko.
    To naucz mnie nie upadać.
    Lekcja pierwsza: puść bandę.
    Tylko jeśli mogę się trzymać ciebie.

    Północ była godzinę temu.
    Mam kakao i przeprosiny.
    Łyżwy na nogi. Kakao zostaje u mnie.

    Nie skakałaś od zeszłej zimy.
    Upadłam przy dziewięciu tysiącach ludzi.
    Dziś jestem tylko ja.

    Mój finał jest w dniu twojego meczu.
    Wiem. Oddałem jedenastkę.
    Co zrobiłeś?`,
  the_christmas_boyfriend_qnv: `
    Proszę, udawaj, że mnie lubisz.
    Jak długo?
    Aż zjemy gęś.
    Holly, to bardzo duża gęś.

    Mama dała nam jeden pokój.
    I bardzo małe łóżko.
    To dwie noce, Ben. Wciągnij brzuch.

    Mój były stoi w drzwiach.
    Twój były to mój młodszy brat.
    Szybko. Weź mnie za rękę.

    Twój pociąg odjechał godzinę temu.
    Wiem. Słyszałem.
    I dalej obierałeś ziemniaki?`,
  salt_on_your_skin_qnv: `
    Przyjechałeś zburzyć mój dom.
    Przyjechałem na tydzień.
    Minęło pięć.
    Przypływ zawsze mnie tu przynosi.

    Twoja łódka przecieka.
    Jest twoja. Ja tylko wiosłuję.
    To płyń. Ostatni gotuje.

    Nikt więcej nie zna tej zatoki?
    Moja matka. I pewien mężczyzna.
    Jak miał na imię?

    Na zdjęciu jest mój ojciec.
    Trzymała je trzydzieści lat.
    I dom też. Dla niego.`,
  a_governess_for_the_duke_qnv: `
    Do tego skrzydła nie wolno pani wchodzić.
    Pański fortepian wołał, Wasza Miłość.
    Od dziesięciu lat nikt na nim nie grał.
    To kto gra teraz?

    Dzieci śpiewają przy śniadaniu.
    Po francusku, Wasza Miłość.
    Nie śpiewały od śmierci matki.

    Czyj portret wisi twarzą do ściany?
    Kobiety, która mi ufała.
    Więc niech znów zobaczy ten pokój.

    Siostra chce, by pani jutro wyjechała.
    A czego pan chce?
    Proszę grać. Niech obudzi się cały dom.`,
  moonbound_qnv: `
    Przyszłam cię zabić, Alfo.
    Księżyc ma inne plany.
    Co to za znak?
    Mój. A ja noszę twój.

    Mój ojciec przyjdzie ze srebrem.
    Niech przyjdzie. Jesteś teraz jedną z nas.
    Nie należę do nikogo.

    Biegłaś w nocy z watahą.
    Nic nie pamiętam.
    Śmiałaś się, Rheo.

    Łowcy wiedzą, gdzie śpimy.
    Kto im powiedział?
    Ja. Zanim cię poznałam.`,
  bride_of_the_winter_king_qnv: `
    Nie ciebie mi obiecano.
    Mnie obiecano potwora.
    Zgaś pochodnię.
    Dopiero gdy się ogrzejesz.

    Gdzie są inne panny młode?
    Za górami, gdzie jest ciepło.
    Pozwoliłeś im odejść?

    Chciałaś spalić mój pałac.
    Tak. Potem zobaczyłam, że drżysz.
    Przez sto lat nikt tego nie zauważył.

    Gdy skończy się zima, skończysz się i ty.
    Zapal pochodnię, Wildo.
    Nie bez ciebie.`,
  someone_sleeps_upstairs_qnv: `
    Słuchaj. Znowu.
    Od sześciu lat nikt tam nie mieszka.
    To kto właśnie zapalił światło?
    Mayu. Zamknij drzwi na klucz.

    Mam klucz do tego mieszkania.
    Od kiedy?
    Od nocy, gdy zniknęła.

    Łóżko na górze jest jeszcze ciepłe.
    Niczego nie dotykaj.
    Danielu, na tym zdjęciu jestem ja.

    Jest 3:07. Gdzie jesteś?
    Na schodach. Schodzę.
    To kto stoi obok mnie?`,
  the_widow_wore_diamonds_qnv: `
    Moje kondolencje, pani Castellan.
    Proszę usiąść. Je pan jego deser.
    Te diamenty są kradzione.
    Ktoś z was powie mi, komu je skradziono.

    Pani mąż miał czterech wspólników.
    Trzech przyszło na kolację.
    A gdzie jest czwarty?

    Mam na sobie dowody, inspektorze.
    Te kamienie są ze szkła.
    Właśnie. Więc kto ma prawdziwe?

    Otworzyliśmy trumnę.
    Niech zgadnę. Była pusta.
    Od kiedy pani wie?`,
  seven_days_before_you_qnv: `
    Jeszcze mnie nie znasz.
    Mówisz to tu każdemu?
    Tylko temu, kogo stracę w niedzielę.
    Więc mamy czas do niedzieli.

    Nie wsiadaj jutro do pociągu o 8:14.
    Skąd znasz mój pociąg?
    Już się na niego z tobą spóźniłam.

    Mówiłaś, że pocałuję cię w piątek.
    Jest dopiero czwartek.
    Więc właśnie zmieniłem przyszłość.

    Nie wchodź dziś na peron czwarty.
    A gdzie będziesz ty?
    Na twoim miejscu.`,
  ember_and_oath_qnv: `
    Smok kłania się złodziejce.
    Zdejmij mi kajdany, książę.
    Przysięgnij, że nas nie spalisz.
    Palę tylko to, co mnie okłamuje.`,
}
