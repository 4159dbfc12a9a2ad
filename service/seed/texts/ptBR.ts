/*
 * Contains the Brazilian Portuguese title and summary for 21 series, reached by the same keys as
 * the other five language tables. The module only creates and exports the object; choosing a
 * language and looking up a series are left to the importer. Adding a series means adding its key
 * here and in each sibling table, because the tables hold no fallback to another language: an
 * absent key simply reads as undefined. Whether the compiler reports such a gap depends on whether
 * SeriesTexts names its keys or accepts any string, whereas a key repeated within the literal is a
 * compile error either way.
 */
import type { SeriesTexts } from '../catalogue'

/**
 * The binding is ptBR because an identifier cannot contain a hyphen, so a locale tag such as pt-BR
 * can be a quoted map key but not an export name. The wording is Brazilian, with 'você', 'trem'
 * and 'time de hóquei', and an edit should keep to that variety. In someone_sleeps_upstairs_qnv,
 * 'para em cima da cama' uses 'para' as the verb for stopping, not the preposition, and the time
 * is written '3h07'. The title 'Sra. Hale por trinta dias' contains an abbreviation point, so code
 * that cut a text at its first full stop would leave just 'Sra.' there.
 */
export const ptBR: SeriesTexts = {
  vows_for_my_enemy_qnv: {
    title: 'Votos para o meu inimigo',
    summary:
      'Duas famílias, uma guerra, um casamento. Isla se casa com Dante Corvane para acabar com o sangue, com uma faca no buquê. Então ele leva um tiro que era para ela.',
  },
  the_wrong_groom_qnv: {
    title: 'O noivo errado',
    summary:
      'Nora organiza casamentos e nunca chora neles. Desta vez a noiva é a irmã, e o noivo é o estranho do trem noturno para Viena que Nora não consegue esquecer.',
  },
  signed_by_the_billionaire_qnv: {
    title: 'Assinado pelo bilionário',
    summary:
      'Ava vende a ele um ano da sua vida para salvar o teatro do pai. O contrato tem quarenta cláusulas. Apaixonar-se por Sebastian Crane quebra todas elas.',
  },
  mrs_hale_for_thirty_days_qnv: {
    title: 'Sra. Hale por trinta dias',
    summary:
      'Theo Hale precisa de uma esposa até a avó assinar o testamento. June precisa do aluguel. As regras: uma cama, dois travesseiros e ninguém se apaixona antes do dia trinta.',
  },
  boyfriend_by_contract_qnv: {
    title: 'Namorado por contrato',
    summary:
      'Página um: mãos dadas em público. Página dois: nada de beijo sem testemunhas. Mia escreveu o contrato e agora procura a página que a deixe ficar com ele.',
  },
  collateral_heart_qnv: {
    title: 'Coração em penhor',
    summary:
      'O irmão dela perdeu dois milhões na mesa errada. Valerio Greco não quer o dinheiro. Quer Lena ao seu lado por uma temporada, numa casa em que nenhuma porta tranca por dentro.',
  },
  guarding_miss_ashford_qnv: {
    title: 'Protegendo Miss Ashford',
    summary:
      'Regra número um: nunca olhe para a cliente como ela olha para você. Alguém quer matar a filha do senador, e Cole está a um beijo de não ouvir o tiro.',
  },
  last_summer_at_lake_wren_qnv: {
    title: 'Último verão em Lake Wren',
    summary:
      'Oito semanas, um píer e o garoto que parou de responder. Antes que a faculdade os leve para costas opostas, Wyatt deve uma resposta a Sadie, e o lago guarda o segredo.',
  },
  the_heiress_on_floor_nine_qnv: {
    title: 'A herdeira do nono andar',
    summary:
      'Toda noite Clara limpa a sala da diretoria da empresa que é dela. Alguém lá em cima envenenou seu avô. O único que cumprimenta a faxineira é o maior suspeito.',
  },
  midnight_at_hotel_aurelia_qnv: {
    title: 'Meia-noite no Hotel Aurelia',
    summary:
      'Uma chave, dois hóspedes e uma tempestade que fechou a estrada do litoral. Eles combinam uma noite sem nomes. Na segunda-feira, ele é apresentado como o novo chefe dela.',
  },
  objection_my_love_qnv: {
    title: 'Protesto, meu amor',
    summary:
      'No tribunal, eles se destroem. No elevador, não conseguem desviar o olhar. Priya e Grant estão em lados opostos do divórcio da década, com um só bar de hotel entre eles.',
  },
  trouble_wears_eleven_qnv: {
    title: 'Cuidado com o onze',
    summary:
      'A patinadora Skye perdeu suas horas no gelo para o time de hóquei e a paciência para o capitão. Ele propõe um trato: a pista à meia-noite, se ela o ensinar a não cair.',
  },
  the_christmas_boyfriend_qnv: {
    title: 'O namorado de Natal',
    summary:
      'Holly contou à cidade inteira que levaria alguém. No último trem para o norte só há o irmão mais velho do ex, que surpreende na hora de cortar o assado.',
  },
  salt_on_your_skin_qnv: {
    title: 'Sal na sua pele',
    summary:
      'Ela veio à ilha vender a casa da mãe. Ele veio demolir. Entre os dois, um agosto quente, um barco furado e uma enseada que mais ninguém encontra.',
  },
  a_governess_for_the_duke_qnv: {
    title: 'Uma preceptora para o duque',
    summary:
      'Miss Hartley deve ensinar francês a duas crianças selvagens. Não deve entrar na ala leste nem responder quando o duque de Ravensmere toca piano às três da manhã.',
  },
  moonbound_qnv: {
    title: 'Presa à lua',
    summary:
      'Rhea foi criada para caçar lobos. Ao fazer vinte anos, a lua a marca como uma deles, e como companheira do alfa cuja alcateia ela jurou queimar.',
  },
  bride_of_the_winter_king_qnv: {
    title: 'A noiva do rei do inverno',
    summary:
      'A cada cem invernos o vale manda uma noiva ao palácio de gelo, e nenhuma volta. Wilda vai no lugar da irmã, com uma tocha sob a capa e um plano para acabar com o inverno.',
  },
  someone_sleeps_upstairs_qnv: {
    title: 'Alguém dorme lá em cima',
    summary:
      'O apartamento acima do de Maya está vazio há seis anos. Toda noite, às 3h07, alguém anda por lá, para em cima da cama dela e espera. O vizinho que acredita nela tem uma chave.',
  },
  the_widow_wore_diamonds_qnv: {
    title: 'A viúva usava diamantes',
    summary:
      'Na sexta enterraram o marido de Vera e, no sábado, a reputação dela. No domingo ela pôs os diamantes que ele roubou e convidou todos os sócios dele para jantar.',
  },
  seven_days_before_you_qnv: {
    title: 'Sete dias antes de você',
    summary:
      'No domingo, Iris conhece o amor da sua vida na plataforma quatro. No domingo, ele morre. Então o relógio da estação volta: sete dias para salvar um homem que ainda não a conhece.',
  },
  ember_and_oath_qnv: {
    title: 'Brasa e juramento',
    summary:
      'O último dragão escolheu quem vai montá-lo: uma ladra acorrentada. O príncipe que a capturou precisa ensiná-la a voar, e rezar para que ela nunca saiba quem queimou sua aldeia.',
  },
}
