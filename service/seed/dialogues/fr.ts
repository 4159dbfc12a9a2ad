/*
 * Holds the French dialogue for a set of series as one constant table, keyed by series identifier,
 * with no logic of its own. Each value is a single multi-line string in which a source line is one
 * spoken line and an empty line separates one exchange from the next. Speakers are not labelled,
 * so who is talking follows only from the order of the lines. The Italian and Dutch tables use the
 * same keys in the same order with the same grouping, so an exchange sits at the same position in
 * each language. The import is type-only and disappears on compilation, so loading this table does
 * not load '../dialogues'.
 */
import type { SeriesLines } from '../dialogues'

/**
 * Entries have four lines in the first exchange and three in each of the next three, 13 in all;
 * ember_and_oath_qnv has just the first four. The template literals keep their layout: splitting a
 * full entry on newlines gives 17 pieces, an empty one from the break after the backtick, 13
 * spoken lines and 3 separators, and spoken lines still carry four leading spaces. A stray empty
 * line would therefore split an exchange, and a backtick or a dollar sign followed by an opening
 * brace would end or interpolate the string. Colons occur inside speech, as in "Clause sept :", so
 * they do not mark a speaker.
 */
export const fr: SeriesLines = {
  vows_for_my_enemy_qnv: `
    Tu as apporté un couteau à notre mariage.
    Et toi, ta famille.
    Alors souris. Ils nous regardent tous.
    Je déteste que le blanc t’aille si bien.

    Cette balle était pour moi.
    Je sais. Je l’ai vu viser.
    Alors pourquoi t’es-tu mis devant ?

    J’ai juré de te protéger. Devant un prêtre.
    Tu mentais.
    Seulement en disant que je te hais.

    C’est mon père qui a donné l’ordre.
    Et mon frère qui a chargé l’arme.
    Alors il ne nous reste que nous deux.`,
  the_wrong_groom_qnv: `
    Nous nous connaissons.
    Non. Je me souviendrais de vous.
    Le train de nuit. Tu as gardé mon écharpe.
    Je t’en prie. Demain, j’épouse ta sœur.

    Tu ne m’as jamais dit ton nom.
    Tu es descendue trop tôt.
    J’ai attendu une heure sur ce quai.

    Je lui ai dit oui parce que je t’avais perdue.
    En ce moment, elle choisit les fleurs.
    Dis-moi de me taire, et je me tairai.

    Ma sœur a trouvé l’écharpe.
    Que lui as-tu dit ?
    Rien. Elle a demandé qui avait pleuré dedans.`,
  signed_by_the_billionaire_qnv: `
    Clause sept : interdit de tomber amoureux.
    Monsieur Crane, vous vous flattez.
    Je l’ai écrite pour me protéger.
    Alors pourquoi vos mains tremblent-elles ?

    Clause douze : dîner tous les vendredis.
    Vendredi, j’ai eu votre chauffeur et une salade.
    Ce soir, je viens moi-même. Sans salade.

    Vous avez acheté la maison près de mon théâtre.
    Son toit fuyait chez vous.
    Ce n’est pas dans le contrat.

    Notre année se termine à minuit.
    Alors donnez-moi le stylo.
    J’ai brûlé le contrat, Ava.`,
  mrs_hale_for_thirty_days_qnv: `
    Premier jour. Tu dors à gauche.
    Les maris dorment près de la porte.
    Qui a dit ça ?
    Ta grand-mère. Elle est derrière toi.

    Et comment s’est-il déclaré, ma chérie ?
    À genoux, sous la pluie.
    C’était un abribus, mamie.

    Jour dix-neuf. Tu es sur mon oreiller.
    C’est ton oreiller qui est venu.
    Règle numéro trois, June.

    J’ai signé il y a deux semaines.
    Pourquoi n’as-tu rien dit ?
    Vous veniez d’arrêter de faire semblant.`,
  boyfriend_by_contract_qnv: `
    Page deux : pas de baiser sans témoins.
    Le chat nous regarde.
    Le chat ne peut rien signer.
    Alors changeons la page deux.

    Page cinq : un dessert, deux cuillères.
    Je n’ai jamais écrit de page cinq.
    Moi si. Cette nuit.

    Pourquoi es-tu là ? Personne ne regarde.
    Je sais. J’ai vérifié.
    Alors ce n’est pas dans le contrat.

    Il est écrit que tout s’arrête vendredi.
    Je n’arrive pas à relire mon écriture.
    Tant mieux. Moi non plus.`,
  collateral_heart_qnv: `
    C’est mon frère qui te doit tout, pas moi.
    Je ne prends rien aux lâches.
    Et si je m’enfuis ?
    Alors j’espère que tu courras vers moi.

    Aucune porte ne ferme de l’intérieur.
    De l’extérieur non plus.
    Je pourrais donc partir ?

    Tu es à la grille depuis minuit.
    Elle était ouverte.
    Elle l’a toujours été, Lena.

    Mon frère est revenu à ta table.
    Il a encore misé ton nom.
    Alors distribue-moi des cartes.`,
  guarding_miss_ashford_qnv: `
    Restez derrière moi, mademoiselle Ashford.
    Celeste. Vous m’avez vue pleurer.
    Je n’ai rien vu. C’est mon métier.
    Alors regarde-moi maintenant.

    Le tir venait de votre propre balcon.
    Seule ma famille en a la clé.
    C’est bien ce qui m’inquiète.

    Tu as retiré la balle toi-même ?
    J’ai l’habitude.
    Ne bouge pas. Cette fois, c’est mon tour.

    Votre père vient de me renvoyer.
    Alors tu n’es plus en service.
    Non, Celeste. Plus maintenant.`,
  last_summer_at_lake_wren_qnv: `
    Je t’ai écrit dix-neuf lettres.
    Je les ai toutes lues cent fois.
    Alors pourquoi ne répondais-tu plus ?
    Demande au lac. Il le sait.

    Il y a une boîte en fer sous le ponton.
    Laisse-la où elle est, Sadie.
    Il y a mon nom dessus.

    Tu as répondu. Dix-neuf fois.
    Je n’ai jamais osé les poster.
    Ici, tu écris que tu m’aimes.

    Demain, tu pars à l’est et moi à l’ouest.
    Alors écris-moi.
    Non. J’ai changé d’université.`,
  the_heiress_on_floor_nine_qnv: `
    Vous avez oublié une tache.
    Les contrôleurs aussi, monsieur.
    Qui êtes-vous vraiment ?
    Celle qui signe votre salaire.

    Alors pourquoi laver le sol ?
    On ne chuchote pas devant la femme de ménage.
    Et qu’avez-vous entendu ?

    Le dernier thé de mon grand-père vient d’ici.
    Je l’ai préparé moi-même ce soir-là.
    Je sais. C’est pourquoi je vous interroge.

    Le poison était pour moi.
    Quelqu’un a échangé les tasses.
    Clara, la porte. Nous ne sommes pas seuls.`,
  midnight_at_hotel_aurelia_qnv: `
    Une seule chambre. Un seul lit.
    Pas de noms. Pas de lundi.
    Et si je veux un lundi ?
    Alors n’arrête pas de parler.

    Voici M. Stone, votre nouveau directeur.
    Enchantée.
    Votre boucle d’oreille est restée à l’hôtel.

    La page neuf attend votre signature.
    Elle attend une porte fermée.
    Monsieur Stone, les murs sont en verre.

    J’ai donné ma démission.
    Vous êtes là depuis trois semaines.
    Trois semaines de trop comme patron.`,
  objection_my_love_qnv: `
    Objection. La partie adverse me dévisage.
    Rejetée. C’est elle qui a commencé.
    Je vais vous écraser là-dedans.
    On dîne d’abord ?

    Vous avez commandé mon vin préféré.
    Il faut connaître son adversaire.
    Alors vous savez que je gagne toujours.

    L’ascenseur est bloqué.
    Vous avez appuyé sur le bouton, Sterling.
    J’ai le droit de garder le silence.

    Nos clients veulent se remarier.
    Avec qui ?
    Ensemble. Nous avons perdu tous les deux.`,
  trouble_wears_eleven_qnv: `
    C’est ma glace, numéro onze.
    Alors apprends-moi à ne pas tomber.
    Première leçon : lâche la balustrade.
    Seulement si je peux me tenir à toi.

    Minuit, c’était il y a une heure.
    J’apporte du chocolat et des excuses.
    Mets tes patins. Le chocolat reste avec moi.

    Tu n’as pas sauté depuis l’hiver dernier.
    Je suis tombée devant neuf mille personnes.
    Ce soir, il n’y a que moi.

    Ma finale tombe le jour de ton match.
    Je sais. J’ai donné le numéro onze.
    Tu as fait quoi ?`,
  the_christmas_boyfriend_qnv: `
    S’il te plaît, fais semblant de m’aimer.
    Pendant combien de temps ?
    Jusqu’à la fin de l’oie.
    Holly, c’est une très grosse oie.

    Ma mère nous a donné une seule chambre.
    Et un tout petit lit.
    Deux nuits, Ben. Rentre le ventre.

    Mon ex est à la porte.
    Ton ex est mon petit frère.
    Vite. Prends-moi la main.

    Ton train est parti il y a une heure.
    Je sais. Je l’ai entendu.
    Et tu as continué à éplucher les patates ?`,
  salt_on_your_skin_qnv: `
    Tu es venu démolir ma maison.
    J’étais venu pour une semaine.
    Ça en fait cinq.
    La marée me ramène toujours.

    Ton bateau prend l’eau.
    C’est le tien. Moi, je rame.
    Alors nage. Le dernier fait la cuisine.

    Personne d’autre ne connaît cette baie ?
    Ma mère. Et un homme.
    Comment s’appelait-il ?

    C’est mon père sur la photo.
    Elle l’a gardée trente ans.
    Et la maison aussi. Pour lui.`,
  a_governess_for_the_duke_qnv: `
    Cette aile vous est interdite.
    Votre piano m’appelait, Votre Grâce.
    Personne n’y a joué depuis dix ans.
    Alors qui joue en ce moment ?

    Les enfants chantent au petit déjeuner.
    En français, Votre Grâce.
    Ils s’étaient tus à la mort de leur mère.

    Quel portrait est tourné contre le mur ?
    Celui d’une femme qui m’a fait confiance.
    Alors laissez-la revoir cette chambre.

    Ma sœur veut que vous partiez demain.
    Et vous, que voulez-vous ?
    Jouez. Réveillez toute la maison.`,
  moonbound_qnv: `
    Je suis venue te tuer, Alpha.
    La lune a d’autres projets.
    Quelle est cette marque ?
    La mienne. Et je porte la tienne.

    Mon père viendra avec des balles d’argent.
    Qu’il vienne. Tu es des nôtres à présent.
    Je n’appartiens à personne.

    Tu as couru avec la meute cette nuit.
    Je ne me souviens de rien.
    Tu riais, Rhea.

    Les chasseurs savent où nous dormons.
    Qui le leur a dit ?
    Moi. Avant de te connaître.`,
  bride_of_the_winter_king_qnv: `
    Tu n’es pas la fiancée promise.
    Tu n’es pas le monstre promis.
    Éteins la torche.
    Pas avant que tu aies chaud.

    Où sont les autres fiancées ?
    Derrière les montagnes, là où il fait chaud.
    Tu les as laissées partir ?

    Tu voulais brûler mon palais.
    Oui. Puis je t’ai vu frissonner.
    En cent ans, personne ne l’avait remarqué.

    Si l’hiver finit, toi aussi.
    Allume la torche, Wilda.
    Pas sans toi.`,
  someone_sleeps_upstairs_qnv: `
    Écoute. Ça recommence.
    Personne n’habite là-haut depuis six ans.
    Alors qui vient d’allumer la lumière ?
    Maya. Ferme ta porte à clé.

    J’ai une clé de cet appartement.
    Depuis quand ?
    Depuis la nuit où elle a disparu.

    Le lit d’en haut est encore chaud.
    Ne touche à rien.
    Daniel, c’est moi sur cette photo.

    Il est 3 h 07. Où es-tu ?
    Dans l’escalier. Je descends.
    Alors qui est à côté de moi ?`,
  the_widow_wore_diamonds_qnv: `
    Mes condoléances, madame Castellan.
    Asseyez-vous. Vous mangez son dessert.
    Ces diamants ont été volés.
    L’un de vous me dira à qui.

    Votre mari avait quatre associés.
    Trois sont venus dîner.
    Et où est le quatrième ?

    Je porte les preuves, inspecteur.
    Ces pierres sont en verre.
    Justement. Qui a donc les vraies ?

    Nous avons ouvert le cercueil.
    Laissez-moi deviner. Il était vide.
    Depuis quand le savez-vous ?`,
  seven_days_before_you_qnv: `
    Tu ne me connais pas encore.
    Tu dis ça à tout le monde ici ?
    Seulement à celui que je perdrai dimanche.
    Alors nous avons jusqu’à dimanche.

    Ne prends pas le train de 8 h 14 demain.
    Comment connais-tu mon train ?
    Je l’ai déjà raté avec toi.

    Tu as dit que je t’embrasserais vendredi.
    On n’est que jeudi.
    Alors je viens de changer l’avenir.

    N’approche pas du quai quatre aujourd’hui.
    Et toi, où seras-tu ?
    À ta place.`,
  ember_and_oath_qnv: `
    Le dragon s’incline devant une voleuse.
    Ôte-moi ces chaînes, prince.
    Jure que tu ne nous brûleras pas.
    Je ne brûle que ce qui me ment.`,
}
