/*
 * Supplies the Brazilian Portuguese dialogue as a constant lookup from series key to a block of
 * text. A reader picks a series by key, then finds the exchanges by the blank lines inside the
 * string and the utterances by the line breaks. The keys and the line layout match the Polish and
 * Turkish constants, so a position means the same moment in the three languages: the sixth line of
 * text under vows_for_my_enemy_qnv is "Eu sei. Eu o vi mirar." here and "Wiem. Widziałem, jak
 * celował." in Polish. Adding, removing or moving a line in one language alone breaks that
 * correspondence.
 */
import type { SeriesLines } from '../dialogues'

/**
 * The name is written ptBR because a hyphen, as in the language tag pt-BR, is not allowed in an
 * identifier. Lines need not alternate between two people: in the second exchange of
 * mrs_hale_for_thirty_days_qnv the grandmother asks, one partner answers and the other corrects
 * the answer, so three voices fill three lines. Forms of address carry the relationship: "você" is
 * the usual choice, while the duke's household uses "a senhorita", "o senhor" and "Vossa Graça".
 * Adjectives agree with the person meant, as in "aquecido" for the king. Times use the local
 * style, "3h07" and "8h14", and are plain text, not parseable values.
 */
export const ptBR: SeriesLines = {
  vows_for_my_enemy_qnv: `
    Você trouxe uma faca para o nosso casamento.
    E você trouxe a sua família.
    Então sorria. Todos estão olhando.
    Odeio que o branco te caia tão bem.

    Aquela bala era para mim.
    Eu sei. Eu o vi mirar.
    Então por que você entrou na frente?

    Jurei te proteger. Diante de um padre.
    Você estava mentindo.
    Só quando disse que te odeio.

    Foi meu pai quem deu a ordem.
    E meu irmão quem carregou a arma.
    Então só nos resta um ao outro.`,
  the_wrong_groom_qnv: `
    Nós já nos conhecemos.
    Não. Eu me lembraria de você.
    O trem noturno. Você ficou com meu cachecol.
    Por favor. Amanhã me caso com sua irmã.

    Você nunca me disse o seu nome.
    Você desceu antes.
    Esperei uma hora naquela plataforma.

    Eu disse sim a ela porque tinha perdido você.
    Agora mesmo ela está escolhendo as flores.
    Peça que eu me cale, e eu me calo.

    Minha irmã achou o cachecol.
    O que você disse a ela?
    Nada. Ela perguntou quem tinha chorado nele.`,
  signed_by_the_billionaire_qnv: `
    Cláusula sete: proibido se apaixonar.
    Senhor Crane, não seja convencido.
    Eu a escrevi para me proteger.
    Então por que suas mãos estão tremendo?

    Cláusula doze: jantar toda sexta-feira.
    Na sexta veio seu motorista com uma salada.
    Hoje vim eu mesmo. Sem salada.

    Você comprou o prédio ao lado do meu teatro.
    O telhado dele pingava no seu.
    Isso não está no contrato.

    Nosso ano termina à meia-noite.
    Então me dê a caneta.
    Eu queimei o contrato, Ava.`,
  mrs_hale_for_thirty_days_qnv: `
    Dia um. Você dorme do lado esquerdo.
    Maridos dormem perto da porta.
    Quem disse?
    Sua avó. Ela está atrás de você.

    E como foi o pedido, minha querida?
    De joelhos, na chuva.
    Era um ponto de ônibus, vó.

    Dia dezenove. Você está no meu travesseiro.
    Foi ele que veio até mim.
    Regra três, June.

    Assinei há duas semanas.
    E por que não disse nada?
    Vocês tinham acabado de parar de fingir.`,
  boyfriend_by_contract_qnv: `
    Página dois: nada de beijo sem testemunhas.
    O gato está olhando.
    O gato não pode assinar nada.
    Então vamos mudar a página dois.

    Página cinco: uma sobremesa, duas colheres.
    Nunca escrevi uma página cinco.
    Eu escrevi. Ontem à noite.

    Por que você está aqui? Ninguém está olhando.
    Eu sei. Eu conferi.
    Então isto não está no contrato.

    Aqui diz que acabamos na sexta.
    Não consigo ler a minha própria letra.
    Que bom. Nem eu.`,
  collateral_heart_qnv: `
    Quem te deve é meu irmão, não eu.
    De covardes eu não cobro.
    E se eu fugir?
    Então espero que fuja para mim.

    Aqui nenhuma porta tranca por dentro.
    Por fora também não.
    Então eu poderia ir embora?

    Você está no portão desde a meia-noite.
    Estava aberto.
    Sempre esteve aberto, Lena.

    Meu irmão voltou à sua mesa.
    Ele apostou o seu nome de novo.
    Então me dê as cartas.`,
  guarding_miss_ashford_qnv: `
    Fique atrás de mim, senhorita Ashford.
    Celeste. Você já me viu chorar.
    Não vi nada. É o meu trabalho.
    Então olhe para mim agora.

    O tiro veio da sua própria varanda.
    Só a minha família tem a chave.
    É isso que me preocupa.

    Você mesmo tirou a bala?
    Tenho prática.
    Fique quieto. Agora é a minha vez.

    Seu pai acabou de me demitir.
    Então você não está mais em serviço.
    Não, Celeste. Não mais.`,
  last_summer_at_lake_wren_qnv: `
    Eu te escrevi dezenove cartas.
    Li cada uma delas cem vezes.
    Então por que parou de responder?
    Pergunte ao lago. Ele sabe.

    Tem uma caixa de lata embaixo do píer.
    Deixe ela lá, Sadie.
    Tem o meu nome nela.

    Você respondeu. As dezenove vezes.
    Nunca tive coragem de enviar.
    Aqui diz que você me ama.

    Amanhã você vai para o leste, e eu não.
    Então me escreva.
    Não. Eu mudei de faculdade.`,
  the_heiress_on_floor_nine_qnv: `
    Faltou uma mancha ali.
    Os auditores também não viram, senhor.
    Quem é você de verdade?
    A que assina o seu salário.

    Então por que limpa o chão?
    Ninguém cochicha na frente da faxineira.
    E o que você ouviu?

    O último chá do meu avô foi feito aqui.
    Eu mesmo o preparei naquela noite.
    Eu sei. Por isso estou perguntando.

    O veneno era para mim.
    Alguém trocou as xícaras.
    Clara, a porta. Não estamos sozinhos.`,
  midnight_at_hotel_aurelia_qnv: `
    Só resta um quarto. Uma cama.
    Sem nomes. Sem segunda-feira.
    E se eu quiser uma segunda-feira?
    Então não pare de falar.

    Este é o senhor Stone, seu novo diretor.
    Muito prazer.
    Você esqueceu um brinco no hotel.

    A página nove precisa da sua assinatura.
    Precisa de uma porta fechada.
    Senhor Stone, as paredes são de vidro.

    Pedi demissão.
    Você está aqui há três semanas.
    Três semanas a mais como seu chefe.`,
  objection_my_love_qnv: `
    Protesto. A outra parte está me encarando.
    Negado. Foi ela que começou.
    Vou acabar com você lá dentro.
    Jantamos antes?

    Você pediu o meu vinho favorito.
    É preciso conhecer o adversário.
    Então sabe que eu sempre ganho.

    O elevador parou.
    Foi você que apertou o botão, Sterling.
    Tenho o direito de ficar calado.

    Nossos clientes querem se casar de novo.
    Com quem?
    Um com o outro. Nós dois perdemos.`,
  trouble_wears_eleven_qnv: `
    Este gelo é meu, número onze.
    Então me ensine a não cair.
    Lição um: solte a mureta.
    Só se eu puder me segurar em você.

    A meia-noite foi há uma hora.
    Trouxe chocolate quente e mil desculpas.
    Calce os patins. O chocolate fica comigo.

    Você não salta desde o inverno passado.
    Eu caí na frente de nove mil pessoas.
    Hoje só tem eu aqui.

    Minha final é no dia do seu jogo.
    Eu sei. Passei a camisa onze adiante.
    Você fez o quê?`,
  the_christmas_boyfriend_qnv: `
    Por favor, finja que gosta de mim.
    Por quanto tempo?
    Até o ganso acabar.
    Holly, é um ganso muito grande.

    Minha mãe nos deu um quarto só.
    E uma cama muito pequena.
    São duas noites, Ben. Encolha a barriga.

    Meu ex está na porta.
    Seu ex é meu irmão mais novo.
    Rápido. Pegue a minha mão.

    Seu trem partiu há uma hora.
    Eu sei. Eu ouvi.
    E continuou descascando batatas?`,
  salt_on_your_skin_qnv: `
    Você veio derrubar a minha casa.
    Vim por uma semana.
    Já são cinco.
    A maré sempre me traz de volta.

    Seu barco está fazendo água.
    O barco é seu. Eu só remo.
    Então nade. O último cozinha.

    Ninguém mais conhece esta baía?
    Minha mãe. E um homem.
    Como ele se chamava?

    É meu pai nesta foto.
    Ela a guardou por trinta anos.
    E a casa também. Para ele.`,
  a_governess_for_the_duke_qnv: `
    Esta ala é proibida para a senhorita.
    Seu piano me chamava, Vossa Graça.
    Ninguém o toca há dez anos.
    Então quem está tocando agora?

    As crianças cantam no café da manhã.
    Em francês, Vossa Graça.
    Não cantavam desde que a mãe morreu.

    De quem é o retrato virado para a parede?
    De uma mulher que confiou em mim.
    Então deixe que ela veja a sala de novo.

    Minha irmã quer que a senhorita parta amanhã.
    E o que o senhor quer?
    Toque. Acorde a casa inteira.`,
  moonbound_qnv: `
    Vim matar você, Alfa.
    A lua tem outros planos.
    Que marca é esta?
    A minha. E eu carrego a sua.

    Meu pai virá com prata.
    Que venha. Agora você é uma de nós.
    Não sou de ninguém.

    Você correu com a matilha ontem à noite.
    Não me lembro de nada.
    Você estava rindo, Rhea.

    Os caçadores sabem onde dormimos.
    Quem contou a eles?
    Eu. Antes de conhecer você.`,
  bride_of_the_winter_king_qnv: `
    Você não é a noiva que me prometeram.
    Você não é o monstro que me prometeram.
    Apague a tocha.
    Só quando você estiver aquecido.

    Onde estão as outras noivas?
    Além das montanhas, onde faz calor.
    Você as deixou ir?

    Você queria queimar o meu palácio.
    Queria. Então vi você tremer.
    Em cem anos, ninguém tinha notado.

    Se o inverno acabar, você acaba também.
    Acenda a tocha, Wilda.
    Não sem você.`,
  someone_sleeps_upstairs_qnv: `
    Escute. Lá está de novo.
    Ninguém mora lá há seis anos.
    Então quem acabou de acender a luz?
    Maya. Tranque a porta.

    Eu tenho uma chave daquele apartamento.
    Desde quando?
    Desde a noite em que ela sumiu.

    A cama aqui em cima ainda está quente.
    Não toque em nada.
    Daniel, esta da foto sou eu.

    São 3h07. Onde você está?
    Na escada. Estou descendo.
    Então quem está do meu lado?`,
  the_widow_wore_diamonds_qnv: `
    Meus pêsames, senhora Castellan.
    Sente-se. Está comendo a sobremesa dele.
    Esses diamantes foram roubados.
    Um de vocês vai me dizer de quem.

    Seu marido tinha quatro sócios.
    Três vieram jantar.
    E onde está o quarto?

    Estou usando as provas, inspetor.
    Essas pedras são de vidro.
    Exato. Então quem tem as verdadeiras?

    Abrimos o caixão.
    Deixe-me adivinhar. Estava vazio.
    Desde quando a senhora sabe?`,
  seven_days_before_you_qnv: `
    Você ainda não me conhece.
    Você diz isso a todos aqui?
    Só a quem vou perder no domingo.
    Então temos até domingo.

    Não pegue o trem das 8h14 amanhã.
    Como sabe qual é o meu trem?
    Já perdi esse trem com você.

    Você disse que eu te beijaria na sexta.
    Hoje ainda é quinta.
    Então acabei de mudar o futuro.

    Fique longe da plataforma quatro hoje.
    E onde você vai estar?
    No seu lugar.`,
  ember_and_oath_qnv: `
    O dragão se curva a uma ladra.
    Tire as correntes, príncipe.
    Jure que não vai nos queimar.
    Só queimo o que mente para mim.`,
}
