/*
 * Provides the Dutch wording of the series as a constant lookup table from series key to a block
 * of dialogue. It keeps the key order and exchange layout of the French and Italian tables, so the
 * nth spoken line of a series plays the same part in each of them. The match is by position and
 * not word for word: some lines are shortened or rephrased, yet still fill exactly one line. Since
 * the speakers are unnamed, that one-to-one position is also what keeps each reply attached to the
 * line it answers.
 */
import type { SeriesLines } from '../dialogues'

/**
 * Details recur between exchanges, so changing one line can require changing another in the same
 * entry. In last_summer_at_lake_wren_qnv the "negentien brieven" of the first exchange return as
 * "Negentien keer" in the third, and in trouble_wears_eleven_qnv "nummer elf" at the start is what
 * makes "Ik heb de elf weggegeven" understandable at the end. In seven_days_before_you_qnv the
 * loss is set on Sunday, the kiss on Friday and the present on Thursday, so those days must stay
 * in that order. Dutch separates formal "u" from "je" or "jullie", and writes times with a full
 * stop, as in "8.14 uur", so a full stop does not always end a sentence.
 */
export const nl: SeriesLines = {
  vows_for_my_enemy_qnv: `
    Je hebt een mes meegenomen naar onze bruiloft.
    En jij je familie.
    Lach dan. Ze kijken allemaal.
    Ik haat het dat wit je zo goed staat.

    Die kogel was voor mij bedoeld.
    Dat weet ik. Ik zag hem richten.
    Waarom ging je er dan voor staan?

    Ik heb gezworen je te beschermen.
    Je loog.
    Alleen toen ik zei dat ik je haat.

    Mijn vader heeft het bevel gegeven.
    En mijn broer heeft het wapen geladen.
    Dan hebben we alleen elkaar nog.`,
  the_wrong_groom_qnv: `
    We kennen elkaar.
    Nee. U zou ik me herinneren.
    De nachttrein. Je hebt mijn sjaal gehouden.
    Alsjeblieft. Morgen trouw ik met je zus.

    Je hebt me nooit je naam gezegd.
    Je was al uitgestapt.
    Ik heb een uur op dat perron gewacht.

    Ik zei ja tegen haar omdat ik jou kwijt was.
    Ze kiest nu de bloemen uit.
    Zeg dat ik moet zwijgen, en ik zwijg.

    Mijn zus heeft de sjaal gevonden.
    Wat heb je gezegd?
    Niets. Ze vroeg wie erin gehuild had.`,
  signed_by_the_billionaire_qnv: `
    Clausule zeven: niemand wordt verliefd.
    Meneer Crane, u overschat uzelf.
    Ik schreef hem om mezelf te beschermen.
    Waarom trillen uw handen dan?

    Clausule twaalf: elke vrijdag diner.
    Vorige keer kwamen uw chauffeur en een salade.
    Vanavond kom ik zelf. Zonder salade.

    U hebt het huis naast mijn theater gekocht.
    Het lekte door in het uwe.
    Dat staat niet in het contract.

    Om middernacht is ons jaar voorbij.
    Geef me dan de pen.
    Ik heb het contract verbrand, Ava.`,
  mrs_hale_for_thirty_days_qnv: `
    Dag één. Jij slaapt links.
    Echtgenoten slapen bij de deur.
    Wie zegt dat?
    Je oma. Ze staat achter je.

    En hoe heeft hij je gevraagd, lieverd?
    Op één knie, in de regen.
    Het was een bushokje, oma.

    Dag negentien. Je ligt op mijn kussen.
    Je kussen kwam naar mij.
    Regel drie, June.

    Ik heb twee weken geleden getekend.
    Waarom heb je niets gezegd?
    Jullie deden net niet meer alsof.`,
  boyfriend_by_contract_qnv: `
    Pagina twee: geen kus zonder getuigen.
    De kat kijkt toe.
    De kat kan niets tekenen.
    Dan veranderen we pagina twee.

    Pagina vijf: één toetje, twee lepels.
    Ik heb geen pagina vijf geschreven.
    Ik wel. Vannacht.

    Waarom ben je hier? Niemand kijkt.
    Weet ik. Ik heb het nagekeken.
    Dan staat dit niet in het contract.

    Hier staat dat het vrijdag voorbij is.
    Ik kan mijn eigen handschrift niet lezen.
    Mooi. Ik ook niet.`,
  collateral_heart_qnv: `
    Mijn broer staat bij je in het krijt, niet ik.
    Van lafaards neem ik niets aan.
    En als ik vlucht?
    Dan hoop ik dat je naar mij vlucht.

    Geen deur gaat hier van binnen op slot.
    Van buiten ook niet.
    Dus ik zou kunnen gaan?

    Je staat al sinds middernacht bij het hek.
    Het was open.
    Het is altijd open geweest, Lena.

    Mijn broer zit weer aan je tafel.
    Hij heeft jouw naam weer ingezet.
    Geef mij dan ook kaarten.`,
  guarding_miss_ashford_qnv: `
    Blijf achter me, juffrouw Ashford.
    Celeste. U hebt me zien huilen.
    Ik heb niets gezien. Dat is mijn werk.
    Kijk me dan nu aan.

    Het schot kwam van uw eigen balkon.
    Alleen mijn familie heeft de sleutel.
    Dat baart me juist zorgen.

    Heb je de kogel er zelf uit gehaald?
    Ik heb ervaring.
    Zit stil. Nu ben ik aan de beurt.

    Uw vader heeft me net ontslagen.
    Dan heb je geen dienst meer.
    Nee, Celeste. Niet meer.`,
  last_summer_at_lake_wren_qnv: `
    Ik heb je negentien brieven geschreven.
    Ik heb ze allemaal honderd keer gelezen.
    Waarom schreef je dan niet terug?
    Vraag het aan het meer. Dat weet het.

    Er ligt een blikken doos onder de steiger.
    Laat hem daar liggen, Sadie.
    Mijn naam staat erop.

    Je hebt geantwoord. Negentien keer.
    Ik durfde ze nooit te versturen.
    Hier staat dat je van me houdt.

    Morgen ga jij naar het oosten en ik niet.
    Schrijf me dan.
    Nee. Ik ga naar een andere universiteit.`,
  the_heiress_on_floor_nine_qnv: `
    U hebt een vlek gemist.
    De accountants ook, meneer.
    Wie bent u echt?
    Degene die uw salaris tekent.

    Waarom dweilt u dan de vloer?
    Bij een schoonmaakster fluistert niemand.
    En wat hebt u gehoord?

    Hier is opa’s laatste thee gezet.
    Ik heb hem die avond zelf gezet.
    Dat weet ik. Daarom vraag ik het u.

    Het gif was voor mij bedoeld.
    Iemand heeft de kopjes verwisseld.
    Clara, de deur. We zijn niet alleen.`,
  midnight_at_hotel_aurelia_qnv: `
    Nog één kamer. Eén bed.
    Geen namen. Geen maandag.
    En als ik een maandag wil?
    Blijf dan praten.

    Dit is meneer Stone, uw nieuwe directeur.
    Aangenaam.
    U hebt een oorbel in het hotel laten liggen.

    Pagina negen heeft uw handtekening nodig.
    Die heeft een dichte deur nodig.
    Meneer Stone, de muren zijn van glas.

    Ik heb ontslag genomen.
    U bent hier pas drie weken.
    Drie weken te lang als je baas.`,
  objection_my_love_qnv: `
    Bezwaar. De tegenpartij staart.
    Afgewezen. Zij begon.
    Ik maak u daarbinnen af.
    Eerst uit eten?

    U hebt mijn lievelingswijn besteld.
    Je moet je tegenstander kennen.
    Dan weet u dat ik altijd win.

    De lift zit vast.
    U drukte op de knop, Sterling.
    Ik heb het recht te zwijgen.

    Onze cliënten willen weer trouwen.
    Met wie?
    Met elkaar. We hebben allebei verloren.`,
  trouble_wears_eleven_qnv: `
    Dit is mijn ijs, nummer elf.
    Leer me dan niet te vallen.
    Les één: laat de boarding los.
    Alleen als ik jou mag vasthouden.

    Middernacht was een uur geleden.
    Ik heb warme chocolademelk. En spijt.
    Schaatsen aan. De chocolademelk is van mij.

    Je hebt sinds vorige winter niet gesprongen.
    Ik viel voor negenduizend mensen.
    Vanavond ben ik er alleen.

    Mijn finale is op de dag van je wedstrijd.
    Weet ik. Ik heb de elf weggegeven.
    Je hebt wát?`,
  the_christmas_boyfriend_qnv: `
    Doe alsjeblieft alsof je me leuk vindt.
    Hoe lang?
    Tot de gans op is.
    Holly, het is een heel grote gans.

    Mijn moeder heeft ons één kamer gegeven.
    En een heel klein bed.
    Het zijn twee nachten, Ben. Buik in.

    Mijn ex staat voor de deur.
    Je ex is mijn kleine broertje.
    Snel. Pak mijn hand.

    Je trein is een uur geleden vertrokken.
    Weet ik. Ik hoorde hem.
    En je bleef aardappels schillen?`,
  salt_on_your_skin_qnv: `
    Je kwam mijn huis slopen.
    Ik kwam voor een week.
    Het zijn er vijf geworden.
    Het tij brengt me steeds terug.

    Je boot lekt.
    Het is jouw boot. Ik roei alleen.
    Zwem dan. De laatste kookt.

    Kent niemand anders deze baai?
    Mijn moeder. En één man.
    Hoe heette hij?

    Dat is mijn vader op de foto.
    Ze heeft hem dertig jaar bewaard.
    En het huis. Voor hem.`,
  a_governess_for_the_duke_qnv: `
    Deze vleugel is u verboden.
    Uw piano riep, Uwe Genade.
    Er heeft tien jaar niemand op gespeeld.
    Wie speelt er dan nu?

    De kinderen zingen bij het ontbijt.
    In het Frans, Uwe Genade.
    Sinds hun moeder stierf zongen ze niet meer.

    Wiens portret hangt naar de muur?
    Dat van een vrouw die me vertrouwde.
    Laat haar de kamer dan weer zien.

    Mijn zus wil dat u morgen vertrekt.
    En wat wilt u?
    Speel. Maak het hele huis wakker.`,
  moonbound_qnv: `
    Ik ben gekomen om je te doden, alfa.
    De maan heeft andere plannen.
    Wat is dit voor teken?
    Het mijne. En ik draag het jouwe.

    Mijn vader zal met zilver komen.
    Laat hem. Je bent nu een van ons.
    Ik ben van niemand.

    Je rende vannacht met de roedel mee.
    Ik weet er niets meer van.
    Je lachte, Rhea.

    De jagers weten waar we slapen.
    Wie heeft het verteld?
    Ik. Voordat ik je kende.`,
  bride_of_the_winter_king_qnv: `
    Jij bent niet de beloofde bruid.
    Jij bent niet het beloofde monster.
    Doof de fakkel.
    Pas als je het warm hebt.

    Waar zijn de andere bruiden?
    Achter de bergen, waar het warm is.
    Heb je ze laten gaan?

    Je wilde mijn paleis verbranden.
    Ja. Toen zag ik je rillen.
    Dat heeft in honderd jaar niemand gezien.

    Als de winter eindigt, eindig jij ook.
    Steek de fakkel aan, Wilda.
    Niet zonder jou.`,
  someone_sleeps_upstairs_qnv: `
    Luister. Daar is het weer.
    Daar woont al zes jaar niemand.
    Wie deed dan net het licht aan?
    Maya. Doe je deur op slot.

    Ik heb een sleutel van die flat.
    Sinds wanneer?
    Sinds de nacht dat ze verdween.

    Het bed hierboven is nog warm.
    Raak niets aan.
    Daniel, op deze foto sta ik.

    Het is 3.07 uur. Waar ben je?
    Op de trap. Ik kom naar beneden.
    Wie staat er dan naast me?`,
  the_widow_wore_diamonds_qnv: `
    Gecondoleerd, mevrouw Castellan.
    Ga zitten. U eet zijn toetje op.
    Die diamanten zijn gestolen.
    Een van u gaat me vertellen van wie.

    Uw man had vier partners.
    Drie zijn er komen eten.
    En waar is de vierde?

    Ik draag het bewijs, inspecteur.
    Die stenen zijn van glas.
    Precies. Wie heeft dan de echte?

    We hebben de kist geopend.
    Laat me raden. Hij was leeg.
    Sinds wanneer weet u dat?`,
  seven_days_before_you_qnv: `
    Je kent me nog niet.
    Zeg je dat tegen iedereen hier?
    Alleen tegen wie ik zondag verlies.
    Dan hebben we tot zondag.

    Neem morgen niet de trein van 8.14 uur.
    Hoe ken jij mijn trein?
    Ik heb hem al eens met je gemist.

    Je zei dat ik je vrijdag zou kussen.
    Het is pas donderdag.
    Dan heb ik net de toekomst veranderd.

    Blijf vandaag weg van perron vier.
    En waar ben jij dan?
    Op jouw plek.`,
  ember_and_oath_qnv: `
    De draak buigt voor een dievegge.
    Doe me de ketenen af, prins.
    Zweer dat je ons niet verbrandt.
    Ik verbrand alleen wat tegen me liegt.`,
}
