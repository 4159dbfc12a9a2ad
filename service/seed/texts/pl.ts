/*
 * Gives the Polish title and summary for 21 series, stored as literals in one exported object.
 * There is no logic: the type annotation does its work during compilation, and at run time the
 * module only builds the table and hands it to whoever imports it. A reader goes from series key
 * to entry to string, just as with the five other languages, whose tables carry the same keys.
 * Since sentences are stored whole and not assembled from parts, each one can use the word order
 * and case endings that Polish needs without any code having to know about them.
 */
import type { SeriesTexts } from '../catalogue'

/**
 * Names are inflected to fit their sentence, so a search or replace on the base form is not enough
 * to change one. 'Dantego Corvane’a' and 'Sebastiana Crane’a' still contain the plain name, but
 * Lena appears as 'Leny', Rhea as 'Rheę', Maya as 'Mayą' and Vera as 'Very', none of which a
 * search for the base form finds. For the same reason a name could not be put in through a
 * placeholder without also supplying its case. Unlike the other tables, this one translates Miss,
 * giving 'panny Ashford' and 'Panna Hartley'. The file has to be read as UTF-8 or letters such as
 * ł and ż are garbled.
 */
export const pl: SeriesTexts = {
  vows_for_my_enemy_qnv: {
    title: 'Przysięga dla wroga',
    summary:
      'Dwie rodziny, jedna wojna, jeden ślub. Isla wychodzi za Dantego Corvane’a, by zakończyć rozlew krwi, z nożem ukrytym w bukiecie. Wtedy on przyjmuje kulę przeznaczoną dla niej.',
  },
  the_wrong_groom_qnv: {
    title: 'Nie ten pan młody',
    summary:
      'Nora organizuje wesela i nigdy na nich nie płacze. Tym razem panną młodą jest jej siostra, a panem młodym nieznajomy z nocnego pociągu do Wiednia, którego Nora nie umie zapomnieć.',
  },
  signed_by_the_billionaire_qnv: {
    title: 'Podpisano: miliarder',
    summary:
      'Ava sprzedaje mu rok życia, żeby ratować teatr ojca. Umowa ma czterdzieści punktów. Miłość do Sebastiana Crane’a łamie każdy z nich.',
  },
  mrs_hale_for_thirty_days_qnv: {
    title: 'Pani Hale na trzydzieści dni',
    summary:
      'Theo Hale potrzebuje żony, dopóki babcia nie podpisze testamentu. June potrzebuje na czynsz. Zasady: jedno łóżko, dwie poduszki i nikt się nie zakochuje przed trzydziestym dniem.',
  },
  boyfriend_by_contract_qnv: {
    title: 'Chłopak na umowę',
    summary:
      'Strona pierwsza: trzymamy się za ręce przy ludziach. Strona druga: żadnych pocałunków bez świadków. Mia sama napisała tę umowę, a teraz szuka strony, która pozwoli jej go zatrzymać.',
  },
  collateral_heart_qnv: {
    title: 'Serce w zastaw',
    summary:
      'Jej brat przegrał dwa miliony przy niewłaściwym stole. Valerio Greco nie chce pieniędzy. Chce Leny u swego boku przez jeden sezon, w domu, w którym nic nie zamyka się od środka.',
  },
  guarding_miss_ashford_qnv: {
    title: 'Ochroniarz panny Ashford',
    summary:
      'Zasada pierwsza: nigdy nie patrz na klientkę tak, jak ona patrzy na ciebie. Ktoś chce śmierci córki senatora, a Cole’a dzieli jeden pocałunek od tego, by nie usłyszeć strzału.',
  },
  last_summer_at_lake_wren_qnv: {
    title: 'Ostatnie lato nad Lake Wren',
    summary:
      'Osiem tygodni, jeden pomost i chłopak, który przestał odpisywać. Zanim studia rozdzielą ich na dwa wybrzeża, Wyatt jest winien Sadie odpowiedź, a jezioro strzeże jej jak tajemnicy.',
  },
  the_heiress_on_floor_nine_qnv: {
    title: 'Dziedziczka z dziewiątego piętra',
    summary:
      'Co noc Clara myje salę zarządu firmy, która należy do niej. Ktoś na górze otruł jej dziadka. Jedyny, kto kłania się sprzątaczce, to człowiek, którego podejrzewa najbardziej.',
  },
  midnight_at_hotel_aurelia_qnv: {
    title: 'Północ w hotelu Aurelia',
    summary:
      'Jeden klucz, dwoje gości i burza, która zamknęła nadmorską drogę. Umawiają się na jedną noc bez imion. W poniedziałek on zostaje jej przedstawiony jako nowy szef.',
  },
  objection_my_love_qnv: {
    title: 'Sprzeciw, kochanie',
    summary:
      'W sądzie rozrywają się na strzępy. W windzie nie mogą oderwać od siebie wzroku. Priya i Grant stoją po dwóch stronach rozwodu dekady, a dzieli ich tylko hotelowy bar.',
  },
  trouble_wears_eleven_qnv: {
    title: 'Kłopoty z numerem jedenaście',
    summary:
      'Łyżwiarka Skye straciła swoje godziny na lodzie przez hokeistów, a cierpliwość przez ich kapitana. On proponuje układ: lodowisko o północy, jeśli ona nauczy go nie upadać.',
  },
  the_christmas_boyfriend_qnv: {
    title: 'Chłopak na święta',
    summary:
      'Holly zapowiedziała całej wsi, że kogoś przywiezie. W ostatnim pociągu na północ siedzi tylko starszy brat jej byłego, który zaskakująco dobrze kroi gęś.',
  },
  salt_on_your_skin_qnv: {
    title: 'Sól na twojej skórze',
    summary:
      'Ona przyjechała na wyspę sprzedać dom matki. On przyjechał go zburzyć. Dzieli ich upalny sierpień, dziurawa łódka i zatoka, której nikt inny nie umie znaleźć.',
  },
  a_governess_for_the_duke_qnv: {
    title: 'Guwernantka dla księcia',
    summary:
      'Panna Hartley ma uczyć francuskiego dwoje dzikich dzieci. Nie wolno jej wchodzić do wschodniego skrzydła ani odpowiadać, gdy książę Ravensmere gra na fortepianie o trzeciej w nocy.',
  },
  moonbound_qnv: {
    title: 'Naznaczona księżycem',
    summary:
      'Rheę wychowano na łowczynię wilków. W dniu dwudziestych urodzin księżyc naznacza ją jako jedną z nich i jako partnerkę alfy, którego watahę przysięgła spalić.',
  },
  bride_of_the_winter_king_qnv: {
    title: 'Narzeczona króla zimy',
    summary:
      'Co sto zim dolina wysyła narzeczoną do lodowego pałacu i żadna nie wraca. Wilda idzie zamiast siostry, z pochodnią pod płaszczem i planem, jak zakończyć zimę.',
  },
  someone_sleeps_upstairs_qnv: {
    title: 'Ktoś śpi na górze',
    summary:
      'Mieszkanie nad Mayą od sześciu lat stoi puste. Co noc o 3:07 ktoś przez nie przechodzi, staje nad jej łóżkiem i czeka. Sąsiad, który jej wierzy, ma klucz.',
  },
  the_widow_wore_diamonds_qnv: {
    title: 'Wdowa nosiła diamenty',
    summary:
      'W piątek pochowali męża Very, w sobotę jej dobre imię. W niedzielę włożyła diamenty, które ukradł, i zaprosiła na kolację wszystkich jego wspólników.',
  },
  seven_days_before_you_qnv: {
    title: 'Siedem dni przed tobą',
    summary:
      'W niedzielę na peronie czwartym Iris spotyka miłość życia. W niedzielę on umiera. Wtedy dworcowy zegar rusza wstecz: siedem dni, by ocalić człowieka, który jej jeszcze nie zna.',
  },
  ember_and_oath_qnv: {
    title: 'Żar i przysięga',
    summary:
      'Ostatni smok wybrał, kto go dosiądzie: złodziejkę w kajdanach. Książę, który ją pojmał, musi nauczyć ją latać i modlić się, by nigdy nie poznała, kto spalił jej wioskę.',
  },
}
