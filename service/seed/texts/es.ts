/*
 * Supplies the Spanish title and summary of 21 series as one constant object, with no work beyond
 * building it when the module loads. A consumer picks an entry by its series key and reads either
 * string from it; both are finished texts, with no placeholder to fill in or number to format. The
 * same 21 keys, in the same order, make up the French, Italian, Dutch, Polish and Brazilian
 * Portuguese tables, so a key used with one language also finds its entry in the others.
 * SeriesTexts is imported as a type only, so it checks the table at compile time and adds nothing
 * at run time.
 */
import type { SeriesTexts } from '../catalogue'

/**
 * Keys are identifiers, not text to translate: renaming one here would make a lookup by the shared
 * key give undefined for Spanish alone. A title need not follow its key word by word, as
 * trouble_wears_eleven_qnv shows with 'Cuidado con el once'. Details inside a summary do have to
 * agree with each other. In seven_days_before_you_qnv the meeting and the death both fall on
 * 'domingo', which fits the seven days the clock runs back, and in the_widow_wore_diamonds_qnv the
 * days run viernes, sábado, domingo. Changing one weekday breaks the count. 'Miss' and 'Lake Wren'
 * stay in English, while 'Señora Hale' is translated.
 */
export const es: SeriesTexts = {
  vows_for_my_enemy_qnv: {
    title: 'Votos para mi enemigo',
    summary:
      'Dos familias, una guerra, una boda. Isla se casa con Dante Corvane para acabar con las muertes, con un cuchillo en el ramo. Entonces él recibe una bala que era para ella.',
  },
  the_wrong_groom_qnv: {
    title: 'El novio equivocado',
    summary:
      'Nora organiza bodas y nunca llora en ellas. Esta vez la novia es su hermana, y el novio es el desconocido del tren nocturno a Viena al que Nora no ha podido olvidar.',
  },
  signed_by_the_billionaire_qnv: {
    title: 'Firmado por el millonario',
    summary:
      'Ava le vende un año de su vida para salvar el teatro de su padre. El contrato tiene cuarenta cláusulas. Enamorarse de Sebastian Crane las rompe todas.',
  },
  mrs_hale_for_thirty_days_qnv: {
    title: 'Señora Hale por treinta días',
    summary:
      'Theo Hale necesita esposa hasta que su abuela firme el testamento. June necesita pagar el alquiler. Las reglas: una cama, dos almohadas y nadie se enamora antes del día treinta.',
  },
  boyfriend_by_contract_qnv: {
    title: 'Novio por contrato',
    summary:
      'Página uno: ir de la mano en público. Página dos: nada de besos sin testigos. Mia escribió el contrato ella misma, y ahora busca la página que le permita quedarse con él.',
  },
  collateral_heart_qnv: {
    title: 'Corazón en prenda',
    summary:
      'Su hermano perdió dos millones en la mesa equivocada. Valerio Greco no quiere el dinero. Quiere a Lena a su lado una temporada, en una casa donde nada se cierra por dentro.',
  },
  guarding_miss_ashford_qnv: {
    title: 'Proteger a Miss Ashford',
    summary:
      'Primera regla del guardaespaldas: nunca mires a la clienta como ella te mira a ti. Alguien quiere muerta a la hija del senador, y Cole está a un beso de no oír el disparo.',
  },
  last_summer_at_lake_wren_qnv: {
    title: 'El último verano en Lake Wren',
    summary:
      'Ocho semanas, un embarcadero y el chico que dejó de contestar. Antes de que la universidad los lleve a costas distintas, Wyatt le debe a Sadie una respuesta, y el lago la guarda.',
  },
  the_heiress_on_floor_nine_qnv: {
    title: 'La heredera del noveno piso',
    summary:
      'Cada noche Clara friega la sala de juntas de la empresa que le pertenece. Alguien de allí envenenó a su abuelo. El único que saluda a la limpiadora es su principal sospechoso.',
  },
  midnight_at_hotel_aurelia_qnv: {
    title: 'Medianoche en el Hotel Aurelia',
    summary:
      'Una llave, dos huéspedes y una tormenta que ha cortado la carretera de la costa. Acuerdan una noche sin nombres. El lunes se lo presentan como su nuevo jefe.',
  },
  objection_my_love_qnv: {
    title: 'Protesto, mi amor',
    summary:
      'En el juzgado se destrozan. En el ascensor no pueden apartar la mirada. Priya y Grant defienden a los dos bandos del divorcio de la década, con un solo bar de hotel entre ellos.',
  },
  trouble_wears_eleven_qnv: {
    title: 'Cuidado con el once',
    summary:
      'La patinadora Skye ha perdido sus horas de pista por culpa del equipo de hockey, y la paciencia por su capitán. Él le ofrece un trato: la pista a medianoche si ella le enseña a no caerse.',
  },
  the_christmas_boyfriend_qnv: {
    title: 'El novio de Navidad',
    summary:
      'Holly le dijo a todo el pueblo que iría acompañada. En el último tren al norte solo viaja el hermano mayor de su ex, que trincha el asado sorprendentemente bien.',
  },
  salt_on_your_skin_qnv: {
    title: 'Sal en tu piel',
    summary:
      'Ella vino a la isla a vender la casa de su madre. Él, a derribarla. Entre los dos hay un agosto ardiente, una barca que hace agua y una cala que nadie más sabe encontrar.',
  },
  a_governess_for_the_duke_qnv: {
    title: 'Una institutriz para el duque',
    summary:
      'Miss Hartley debe enseñar francés a dos niños salvajes. No debe entrar en el ala este ni responder cuando el duque de Ravensmere toca el piano a las tres de la madrugada.',
  },
  moonbound_qnv: {
    title: 'Hija de la luna',
    summary:
      'A Rhea la criaron para cazar lobos. El día que cumple veinte años, la luna la marca como una de ellos, y como compañera del alfa cuya manada juró quemar.',
  },
  bride_of_the_winter_king_qnv: {
    title: 'La novia del rey invierno',
    summary:
      'Cada cien inviernos el valle envía una novia al palacio de hielo, y ninguna vuelve. Wilda va en lugar de su hermana, con una antorcha bajo la capa y un plan para acabar con el invierno.',
  },
  someone_sleeps_upstairs_qnv: {
    title: 'Alguien duerme arriba',
    summary:
      'El piso de encima de Maya lleva seis años vacío. Cada noche a las 3:07 alguien lo cruza, se detiene sobre su cama y espera. El vecino que la cree tiene una llave.',
  },
  the_widow_wore_diamonds_qnv: {
    title: 'La viuda vestía diamantes',
    summary:
      'El viernes enterraron al marido de Vera y el sábado su buen nombre. El domingo se puso los diamantes que él había robado e invitó a cenar a todos sus socios.',
  },
  seven_days_before_you_qnv: {
    title: 'Siete días antes de ti',
    summary:
      'El domingo Iris conoce al amor de su vida en el andén cuatro. El domingo él muere. Entonces el reloj de la estación retrocede: siete días para salvar a un hombre que aún no la conoce.',
  },
  ember_and_oath_qnv: {
    title: 'Brasa y juramento',
    summary:
      'El último dragón ha elegido a su jinete: una ladrona encadenada. El príncipe que la atrapó debe enseñarle a volar, y rezar para que nunca sepa quién quemó su aldea.',
  },
}
