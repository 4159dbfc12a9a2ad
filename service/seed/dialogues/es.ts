/*
 * Holds the Spanish subtitle text, keyed by series slug and read through `seedDialogues` like the
 * other languages. One object serves two language codes, `es` and `es-419`, so an edit here
 * changes the subtitles of both. Their paths still differ: episode 0 of moonbound_qnv is
 * scene-1.srt under /es/ for one and under /es-419/ for the other, with the same content. Wording
 * meant for just one of the codes would need an object of its own, registered under that code.
 */
import type { SeriesLines } from '../dialogues'

/**
 * One source line becomes one numbered subtitle, so a sentence that grows in translation has to
 * stay on its line: a break would add a subtitle and shorten the time of the others. In a
 * 12-second clip, splitting one line of a three-line scene would cut each share from 4000 ms to
 * 3000 ms and no longer match the English count. `readScenes` makes a space unbreakable before
 * "?", "!" and ":", but not before the opening "¿", so "Exacto. ¿Y quién tiene las auténticas?"
 * can still wrap between its two sentences. A backtick or "${" inside the text would end the
 * string or start an expression.
 */
export const es: SeriesLines = {
  vows_for_my_enemy_qnv: `
    Has traído un cuchillo a nuestra boda.
    Y tú a tu familia.
    Entonces sonríe. Todos nos miran.
    Odio que el blanco te siente tan bien.

    Esa bala era para mí.
    Lo sé. Lo vi apuntar.
    ¿Y por qué te pusiste delante?

    Juré protegerte. Ante un sacerdote.
    Mentías.
    Solo al decir que te odio.

    Fue mi padre quien dio la orden.
    Y mi hermano quien cargó el arma.
    Entonces solo nos tenemos el uno al otro.`,
  the_wrong_groom_qnv: `
    Ya nos conocemos.
    No. Me acordaría de usted.
    El tren nocturno. Te quedaste mi bufanda.
    Por favor. Mañana me caso con tu hermana.

    Nunca me dijiste tu nombre.
    Te bajaste antes.
    Esperé una hora en aquel andén.

    Le dije que sí porque te había perdido.
    Ahora mismo está eligiendo las flores.
    Dime que calle y callaré.

    Mi hermana ha encontrado la bufanda.
    ¿Qué le has dicho?
    Nada. Preguntó quién había llorado en ella.`,
  signed_by_the_billionaire_qnv: `
    Cláusula siete: prohibido enamorarse.
    Señor Crane, no sea presumido.
    La escribí para protegerme.
    ¿Y por qué le tiemblan las manos?

    Cláusula doce: cena todos los viernes.
    El viernes vino su chófer con una ensalada.
    Hoy vengo yo. Sin ensalada.

    Ha comprado la casa junto a mi teatro.
    Su tejado goteaba en el suyo.
    Eso no está en el contrato.

    Nuestro año termina a medianoche.
    Entonces deme el bolígrafo.
    He quemado el contrato, Ava.`,
  mrs_hale_for_thirty_days_qnv: `
    Día uno. Tú duermes a la izquierda.
    Los maridos duermen junto a la puerta.
    ¿Quién lo dice?
    Tu abuela. Está detrás de ti.

    ¿Y cómo te lo pidió, querida?
    De rodillas, bajo la lluvia.
    Era una parada de autobús, abuela.

    Día diecinueve. Estás en mi almohada.
    Tu almohada vino a mí.
    Regla tres, June.

    Firmé hace dos semanas.
    ¿Y por qué no dijiste nada?
    Acababais de dejar de fingir.`,
  boyfriend_by_contract_qnv: `
    Página dos: nada de besos sin testigos.
    El gato nos mira.
    El gato no puede firmar nada.
    Entonces cambiemos la página dos.

    Página cinco: un postre, dos cucharas.
    Yo no escribí ninguna página cinco.
    Yo sí. Anoche.

    ¿Qué haces aquí? Nadie nos mira.
    Lo sé. Lo he comprobado.
    Entonces esto no está en el contrato.

    Aquí dice que el viernes se acaba.
    No entiendo mi propia letra.
    Mejor. Yo tampoco.`,
  collateral_heart_qnv: `
    Te debe mi hermano, no yo.
    No les cobro a los cobardes.
    ¿Y si huyo?
    Entonces espero que huyas hacia mí.

    Aquí ninguna puerta se cierra por dentro.
    Por fuera tampoco.
    ¿Entonces podría irme?

    Llevas en la verja desde medianoche.
    Estaba abierta.
    Siempre lo ha estado, Lena.

    Mi hermano ha vuelto a tu mesa.
    Ha vuelto a apostar tu nombre.
    Entonces dame cartas.`,
  guarding_miss_ashford_qnv: `
    Quédese detrás de mí, señorita Ashford.
    Celeste. Me ha visto llorar.
    No he visto nada. Es mi trabajo.
    Entonces mírame ahora.

    El disparo vino de su propio balcón.
    Solo mi familia tiene la llave.
    Eso es lo que me preocupa.

    ¿Te sacaste la bala tú solo?
    Tengo práctica.
    Quieto. Esta vez me toca a mí.

    Su padre acaba de despedirme.
    Entonces ya no estás de servicio.
    No, Celeste. Ya no.`,
  last_summer_at_lake_wren_qnv: `
    Te escribí diecinueve cartas.
    Leí cada una cien veces.
    ¿Y por qué dejaste de contestar?
    Pregúntale al lago. Él lo sabe.

    Hay una caja de lata bajo el muelle.
    Déjala ahí abajo, Sadie.
    Lleva mi nombre.

    Contestaste. Las diecinueve veces.
    Nunca me atreví a enviarlas.
    Aquí dice que me quieres.

    Mañana tú vas al este y yo al oeste.
    Entonces escríbeme.
    No. He cambiado de universidad.`,
  the_heiress_on_floor_nine_qnv: `
    Se ha dejado una mancha.
    Los auditores también, señor.
    ¿Quién es usted en realidad?
    La que firma su sueldo.

    ¿Y por qué friega el suelo?
    Nadie susurra delante de la limpiadora.
    ¿Y qué ha oído?

    Aquí se hizo el último té de mi abuelo.
    Lo preparé yo mismo aquella noche.
    Lo sé. Por eso se lo pregunto.

    El veneno era para mí.
    Alguien cambió las tazas.
    Clara, la puerta. No estamos solos.`,
  midnight_at_hotel_aurelia_qnv: `
    Queda una habitación. Una cama.
    Sin nombres. Sin lunes.
    ¿Y si quiero un lunes?
    Entonces no dejes de hablar.

    Este es el señor Stone, su nuevo director.
    Encantada.
    Olvidó un pendiente en el hotel.

    La página nueve necesita su firma.
    Necesita una puerta cerrada.
    Señor Stone, las paredes son de cristal.

    He presentado mi renuncia.
    Solo lleva aquí tres semanas.
    Tres semanas de más como tu jefe.`,
  objection_my_love_qnv: `
    Protesto. La otra parte me mira fijamente.
    Denegada. Empezó ella.
    Ahí dentro voy a destruirle.
    ¿Cenamos antes?

    Ha pedido mi vino favorito.
    Hay que conocer al adversario.
    Entonces sabe que siempre gano.

    El ascensor se ha parado.
    Usted pulsó el botón, Sterling.
    Tengo derecho a guardar silencio.

    Nuestros clientes quieren volver a casarse.
    ¿Con quién?
    Entre ellos. Hemos perdido los dos.`,
  trouble_wears_eleven_qnv: `
    Este hielo es mío, número once.
    Entonces enséñame a no caerme.
    Lección uno: suelta la valla.
    Solo si puedo agarrarme a ti.

    La medianoche fue hace una hora.
    Traigo cacao y una disculpa.
    Ponte los patines. El cacao es mío.

    No saltas desde el invierno pasado.
    Me caí delante de nueve mil personas.
    Hoy solo estoy yo.

    Mi final es el día de tu partido.
    Lo sé. He cedido el número once.
    ¿Que has hecho qué?`,
  the_christmas_boyfriend_qnv: `
    Por favor, finge que te gusto.
    ¿Cuánto tiempo?
    Hasta que se acabe el ganso.
    Holly, es un ganso muy grande.

    Mi madre nos ha dado una habitación.
    Y una cama muy pequeña.
    Son dos noches, Ben. Mete tripa.

    Mi ex está en la puerta.
    Tu ex es mi hermano pequeño.
    Rápido. Dame la mano.

    Tu tren salió hace una hora.
    Lo sé. Lo oí.
    ¿Y seguiste pelando patatas?`,
  salt_on_your_skin_qnv: `
    Viniste a derribar mi casa.
    Vine para una semana.
    Ya van cinco.
    La marea siempre me trae de vuelta.

    Tu barca hace agua.
    Es tuya. Yo solo remo.
    Entonces nada. El último cocina.

    ¿Nadie más conoce esta bahía?
    Mi madre. Y un hombre.
    ¿Cómo se llamaba?

    El de la foto es mi padre.
    Ella la guardó treinta años.
    Y la casa. Para él.`,
  a_governess_for_the_duke_qnv: `
    Tiene prohibida esta ala.
    Su piano me llamaba, excelencia.
    Nadie lo ha tocado en diez años.
    ¿Y quién toca ahora?

    Los niños cantan en el desayuno.
    En francés, excelencia.
    No cantaban desde que murió su madre.

    ¿De quién es el retrato vuelto a la pared?
    De una mujer que confió en mí.
    Entonces deje que vuelva a ver la sala.

    Mi hermana quiere que se vaya mañana.
    ¿Y qué quiere usted?
    Toque. Despierte a toda la casa.`,
  moonbound_qnv: `
    He venido a matarte, alfa.
    La luna tiene otros planes.
    ¿Qué es esta marca?
    La mía. Y yo llevo la tuya.

    Mi padre vendrá con plata.
    Que venga. Ahora eres de los nuestros.
    No soy de nadie.

    Anoche corriste con la manada.
    No recuerdo nada.
    Te reías, Rhea.

    Los cazadores saben dónde dormimos.
    ¿Quién se lo dijo?
    Yo. Antes de conocerte.`,
  bride_of_the_winter_king_qnv: `
    No eres la novia que me prometieron.
    No eres el monstruo que me prometieron.
    Apaga la antorcha.
    No hasta que entres en calor.

    ¿Dónde están las otras novias?
    Tras las montañas, donde hace calor.
    ¿Las dejaste marchar?

    Viniste a quemar mi palacio.
    Sí. Luego te vi temblar.
    Nadie lo había notado en cien años.

    Si acaba el invierno, acabas tú.
    Enciende la antorcha, Wilda.
    No sin ti.`,
  someone_sleeps_upstairs_qnv: `
    Escucha. Ahí está otra vez.
    Ahí no vive nadie desde hace seis años.
    ¿Y quién acaba de encender la luz?
    Maya. Cierra la puerta con llave.

    Tengo una llave de ese piso.
    ¿Desde cuándo?
    Desde la noche en que ella desapareció.

    La cama de arriba aún está caliente.
    No toques nada.
    Daniel, la de la foto soy yo.

    Son las 3:07. ¿Dónde estás?
    En la escalera. Ya bajo.
    ¿Y quién está a mi lado?`,
  the_widow_wore_diamonds_qnv: `
    Mi pésame, señora Castellan.
    Siéntese. Se está comiendo su postre.
    Esos diamantes son robados.
    Uno de ustedes me dirá a quién.

    Su marido tenía cuatro socios.
    Tres han venido a cenar.
    ¿Y dónde está el cuarto?

    Llevo puestas las pruebas, inspector.
    Esas piedras son de vidrio.
    Exacto. ¿Y quién tiene las auténticas?

    Hemos abierto el ataúd.
    Déjeme adivinar. Estaba vacío.
    ¿Desde cuándo lo sabe?`,
  seven_days_before_you_qnv: `
    Todavía no me conoces.
    ¿Les dices eso a todos?
    Solo al que perderé el domingo.
    Entonces tenemos hasta el domingo.

    Mañana no tomes el tren de las 8:14.
    ¿Cómo sabes cuál es mi tren?
    Ya lo he perdido contigo.

    Dijiste que te besaría el viernes.
    Solo es jueves.
    Entonces acabo de cambiar el futuro.

    Hoy no te acerques al andén cuatro.
    ¿Y dónde estarás tú?
    En tu lugar.`,
  ember_and_oath_qnv: `
    El dragón se inclina ante una ladrona.
    Quítame las cadenas, príncipe.
    Jura que no nos quemarás.
    Solo quemo lo que me miente.`,
}
