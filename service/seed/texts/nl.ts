/*
 * Defines the Dutch texts for 21 series, each entry pairing a short title with a longer summary.
 * The table is plain data that is ready once the module has loaded, so there is no call to make
 * first and no order to respect when reading it. Callers reach a text through the series key,
 * which is the same in each of the six language tables, and the surrounding code can swap
 * languages by swapping the table and keeping the key. Names, times and numbers are written out
 * inside the sentences, which means that a change to a story detail has to be made by hand in each
 * language.
 */
import type { SeriesTexts } from '../catalogue'

/**
 * Accents and apostrophes carry meaning here and must survive editing. 'één' is the numeral one,
 * while 'een' is the article, so stripping the marks from 'één oorlog, één bruiloft' loses the
 * stress on the count. In '’s nachts' the word begins with an apostrophe, and an editor that curls
 * quotes automatically tends to turn it into an opening quote, which is the wrong character. The
 * time is written '3.07 uur', with a point, so a search for 3:07 finds nothing in this table.
 * Declaring the object const fixes only the binding: the annotation adds no freezing, and a write
 * to an entry would be seen by the other importers.
 */
export const nl: SeriesTexts = {
  vows_for_my_enemy_qnv: {
    title: 'Geloften voor mijn vijand',
    summary:
      'Twee families, één oorlog, één bruiloft. Isla trouwt met Dante Corvane om het bloedvergieten te stoppen, met een mes in haar boeket. Dan vangt hij een kogel op die voor haar was.',
  },
  the_wrong_groom_qnv: {
    title: 'De verkeerde bruidegom',
    summary:
      'Nora regelt bruiloften en huilt er nooit. Deze keer is haar zus de bruid, en de bruidegom is de vreemdeling uit de nachttrein naar Wenen die Nora niet kan vergeten.',
  },
  signed_by_the_billionaire_qnv: {
    title: 'Getekend door de miljardair',
    summary:
      'Ava verkoopt hem een jaar van haar leven om het theater van haar vader te redden. Het contract telt veertig clausules. Verliefd worden op Sebastian Crane breekt ze allemaal.',
  },
  mrs_hale_for_thirty_days_qnv: {
    title: 'Dertig dagen mevrouw Hale',
    summary:
      'Theo Hale heeft een vrouw nodig tot zijn oma het testament tekent. June heeft de huur nodig. De regels: één bed, twee kussens, en niemand wordt verliefd voor dag dertig.',
  },
  boyfriend_by_contract_qnv: {
    title: 'Vriendje op contract',
    summary:
      'Pagina één: hand in hand in het openbaar. Pagina twee: nooit zoenen zonder getuigen. Mia schreef het contract zelf en zoekt nu de pagina waarop ze hem mag houden.',
  },
  collateral_heart_qnv: {
    title: 'Hart als onderpand',
    summary:
      'Haar broer verloor twee miljoen aan de verkeerde tafel. Valerio Greco wil het geld niet. Hij wil Lena een seizoen lang aan zijn zijde, in een huis waar geen deur vanbinnen op slot kan.',
  },
  guarding_miss_ashford_qnv: {
    title: 'De lijfwacht van Miss Ashford',
    summary:
      'Regel één: kijk nooit naar je cliënt zoals zij naar jou kijkt. Iemand wil de dochter van de senator dood, en Cole is één kus verwijderd van een schot dat hij niet hoort.',
  },
  last_summer_at_lake_wren_qnv: {
    title: 'Laatste zomer aan Lake Wren',
    summary:
      'Acht weken, één steiger en de jongen die niet meer terugschreef. Voordat ze aan twee kusten gaan studeren, is Wyatt Sadie een antwoord schuldig, en het meer houdt het verborgen.',
  },
  the_heiress_on_floor_nine_qnv: {
    title: 'De erfgename op negen hoog',
    summary:
      'Elke nacht dweilt Clara de directiekamer van het bedrijf dat van haar is. Iemand daar heeft haar opa vergiftigd. De enige die de schoonmaakster groet, verdenkt ze het meest.',
  },
  midnight_at_hotel_aurelia_qnv: {
    title: 'Middernacht in Hotel Aurelia',
    summary:
      'Eén sleutel, twee gasten en een storm die de kustweg heeft afgesloten. Ze spreken één nacht af, zonder namen. Maandag wordt hij voorgesteld als haar nieuwe baas.',
  },
  objection_my_love_qnv: {
    title: 'Bezwaar, mijn lief',
    summary:
      'In de rechtszaal maken ze elkaar af. In de lift kunnen ze niet wegkijken. Priya en Grant staan tegenover elkaar in de scheiding van het decennium, met één hotelbar ertussen.',
  },
  trouble_wears_eleven_qnv: {
    title: 'Pas op voor nummer elf',
    summary:
      'Kunstschaatsster Skye is haar ijstijd kwijt aan het ijshockeyteam en haar geduld aan de aanvoerder. Hij doet een voorstel: het ijs om middernacht, als zij hem leert niet te vallen.',
  },
  the_christmas_boyfriend_qnv: {
    title: 'Het kerstvriendje',
    summary:
      'Holly heeft het hele dorp verteld dat ze iemand meeneemt. In de laatste trein naar het noorden zit alleen de grote broer van haar ex, en die snijdt verrassend goed een gans aan.',
  },
  salt_on_your_skin_qnv: {
    title: 'Zout op je huid',
    summary:
      'Zij kwam naar het eiland om het huis van haar moeder te verkopen. Hij om het te slopen. Tussen hen: een hete augustus, een lekke boot en een baai die niemand anders vindt.',
  },
  a_governess_for_the_duke_qnv: {
    title: 'Een gouvernante voor de hertog',
    summary:
      'Miss Hartley moet twee wilde kinderen Frans leren. Ze mag niet in de oostvleugel komen en niet antwoorden als de hertog van Ravensmere om drie uur ’s nachts pianospeelt.',
  },
  moonbound_qnv: {
    title: 'Maangebonden',
    summary:
      'Rhea werd opgevoed om op wolven te jagen. Op haar twintigste verjaardag tekent de maan haar als een van hen, en als partner van de alfa wiens roedel ze zwoer te verbranden.',
  },
  bride_of_the_winter_king_qnv: {
    title: 'De bruid van de winterkoning',
    summary:
      'Elke honderdste winter stuurt het dal een bruid naar het ijspaleis, en geen komt terug. Wilda gaat in plaats van haar zus, met een fakkel onder haar mantel en een plan tegen de winter.',
  },
  someone_sleeps_upstairs_qnv: {
    title: 'Boven slaapt iemand',
    summary:
      'De flat boven Maya staat al zes jaar leeg. Elke nacht om 3.07 uur loopt er iemand, blijft boven haar bed staan en wacht. De buurman die haar gelooft, heeft een sleutel.',
  },
  the_widow_wore_diamonds_qnv: {
    title: 'De weduwe droeg diamanten',
    summary:
      'Vrijdag begroeven ze Vera’s man, zaterdag haar goede naam. Zondag deed ze de diamanten om die hij had gestolen en nodigde ze al zijn partners uit voor het diner.',
  },
  seven_days_before_you_qnv: {
    title: 'Zeven dagen voor jou',
    summary:
      'Op zondag ontmoet Iris op perron vier de liefde van haar leven. Op zondag sterft hij. Dan loopt de stationsklok terug: zeven dagen om een man te redden die haar nog niet kent.',
  },
  ember_and_oath_qnv: {
    title: 'Gloed en eed',
    summary:
      'De laatste draak heeft zijn ruiter gekozen: een geketende dievegge. De prins die haar ving, moet haar leren vliegen en bidden dat ze nooit hoort wie haar dorp heeft verbrand.',
  },
}
