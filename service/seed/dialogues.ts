type Line = { en: string; de: string }

/** What is said in a series' clips, by slug; the subtitles are made from it. */
export const seedDialogues: Record<string, Line[]> = {
  vows_for_my_enemy_qnv: [
    { en: 'You brought a knife to our wedding.', de: 'Du hast ein Messer zu unserer Hochzeit mitgebracht.' },
    { en: 'You brought your family.', de: 'Und du deine Familie.' },
    { en: 'Then smile. They are all watching.', de: 'Dann lächle. Alle sehen uns zu.' },
    { en: 'I hate that you look good in white.', de: 'Ich hasse es, dass Weiß dir steht.' },
  ],
  the_wrong_groom_qnv: [
    { en: 'We have met before.', de: 'Wir kennen uns.' },
    { en: 'No. I would remember you.', de: 'Nein. An Sie würde ich mich erinnern.' },
    { en: 'The night train. You kept my scarf.', de: 'Der Nachtzug. Du hast meinen Schal behalten.' },
    { en: 'Please. Tomorrow I marry your sister.', de: 'Bitte. Morgen heirate ich deine Schwester.' },
  ],
  signed_by_the_billionaire_qnv: [
    { en: 'Clause seven: no falling in love.', de: 'Klausel sieben: Niemand verliebt sich.' },
    { en: 'Mr Crane, you flatter yourself.', de: 'Mr Crane, Sie überschätzen sich.' },
    { en: 'I wrote it to protect myself.', de: 'Ich habe sie zu meinem Schutz geschrieben.' },
    { en: 'Then why are your hands shaking?', de: 'Warum zittern dann Ihre Hände?' },
  ],
  mrs_hale_for_thirty_days_qnv: [
    { en: 'Day one. You sleep on the left.', de: 'Tag eins. Du schläfst links.' },
    { en: 'Husbands sleep near the door.', de: 'Ehemänner schlafen an der Tür.' },
    { en: 'Who says so?', de: 'Wer sagt das?' },
    { en: 'Your grandmother. She is behind you.', de: 'Deine Großmutter. Sie steht hinter dir.' },
  ],
  boyfriend_by_contract_qnv: [
    { en: 'Page two: no kissing without witnesses.', de: 'Seite zwei: kein Kuss ohne Zeugen.' },
    { en: 'The cat is watching.', de: 'Die Katze sieht zu.' },
    { en: 'The cat can’t sign anything.', de: 'Die Katze kann nichts unterschreiben.' },
    { en: 'Then let’s change page two.', de: 'Dann ändern wir Seite zwei.' },
  ],
  collateral_heart_qnv: [
    { en: 'My brother owes you, not me.', de: 'Mein Bruder schuldet dir etwas, nicht ich.' },
    { en: 'I never collect from cowards.', de: 'Von Feiglingen nehme ich nichts.' },
    { en: 'And if I run?', de: 'Und wenn ich fliehe?' },
    { en: 'Then I hope you run to me.', de: 'Dann hoffentlich zu mir.' },
  ],
  guarding_miss_ashford_qnv: [
    { en: 'Stay behind me, Miss Ashford.', de: 'Bleiben Sie hinter mir, Miss Ashford.' },
    { en: 'Celeste. You have seen me cry.', de: 'Celeste. Sie haben mich weinen sehen.' },
    { en: 'I saw nothing. That is the job.', de: 'Ich habe nichts gesehen. Das ist mein Beruf.' },
    { en: 'Then look at me now.', de: 'Dann sieh mich jetzt an.' },
  ],
  last_summer_at_lake_wren_qnv: [
    { en: 'I wrote you nineteen letters.', de: 'Ich habe dir neunzehn Briefe geschrieben.' },
    { en: 'I have read each one a hundred times.', de: 'Ich habe jeden hundertmal gelesen.' },
    { en: 'So why did you stop answering?', de: 'Warum hast du dann nicht geantwortet?' },
    { en: 'Ask the lake. It knows.', de: 'Frag den See. Er weiß es.' },
  ],
  the_heiress_on_floor_nine_qnv: [
    { en: 'You missed a spot.', de: 'Da ist noch ein Fleck.' },
    { en: 'So did the auditors, sir.', de: 'Den haben die Prüfer auch übersehen, Sir.' },
    { en: 'Who are you really?', de: 'Wer sind Sie wirklich?' },
    { en: 'The one who signs your salary.', de: 'Die, die Ihr Gehalt unterschreibt.' },
  ],
  midnight_at_hotel_aurelia_qnv: [
    { en: 'One room left. One bed.', de: 'Noch ein Zimmer. Ein Bett.' },
    { en: 'No names. No Monday.', de: 'Keine Namen. Kein Montag.' },
    { en: 'And if I want a Monday?', de: 'Und wenn ich einen Montag will?' },
    { en: 'Then don’t stop talking.', de: 'Dann hör nicht auf zu reden.' },
  ],
  objection_my_love_qnv: [
    { en: 'Objection. Counsel is staring.', de: 'Einspruch. Die Gegenseite starrt.' },
    { en: 'Overruled. She started it.', de: 'Abgelehnt. Sie hat angefangen.' },
    { en: 'I will destroy you in there.', de: 'Ich mache Sie da drin fertig.' },
    { en: 'Dinner first?', de: 'Vorher Abendessen?' },
  ],
  trouble_wears_eleven_qnv: [
    { en: 'This is my ice, number eleven.', de: 'Das ist mein Eis, Nummer elf.' },
    { en: 'Then teach me not to fall.', de: 'Dann bring mir bei, nicht zu fallen.' },
    { en: 'Lesson one: let go of the wall.', de: 'Lektion eins: Lass die Bande los.' },
    { en: 'Only if I can hold on to you.', de: 'Nur, wenn ich mich an dir festhalten darf.' },
  ],
  the_christmas_boyfriend_qnv: [
    { en: 'Please pretend that you like me.', de: 'Bitte tu so, als würdest du mich mögen.' },
    { en: 'For how long?', de: 'Wie lange?' },
    { en: 'Until the goose is eaten.', de: 'Bis die Gans gegessen ist.' },
    { en: 'Holly, it’s a very big goose.', de: 'Holly, das ist eine sehr große Gans.' },
  ],
  salt_on_your_skin_qnv: [
    { en: 'You came to tear down my house.', de: 'Du wolltest mein Haus abreißen.' },
    { en: 'I came for one week.', de: 'Ich wollte eine Woche bleiben.' },
    { en: 'It has been five.', de: 'Es sind fünf geworden.' },
    { en: 'The tide keeps bringing me back.', de: 'Die Flut bringt mich immer zurück.' },
  ],
  a_governess_for_the_duke_qnv: [
    { en: 'You were told to stay out of this wing.', de: 'Dieser Flügel ist Ihnen verboten.' },
    { en: 'Your piano was calling, Your Grace.', de: 'Ihr Klavier hat gerufen, Euer Gnaden.' },
    { en: 'Nobody has played it for ten years.', de: 'Seit zehn Jahren hat niemand darauf gespielt.' },
    { en: 'Then who is playing now?', de: 'Und wer spielt jetzt gerade?' },
  ],
  moonbound_qnv: [
    { en: 'I came to kill you, Alpha.', de: 'Ich bin gekommen, um dich zu töten, Alpha.' },
    { en: 'The moon has other plans.', de: 'Der Mond hat andere Pläne.' },
    { en: 'What is this mark?', de: 'Was ist das für ein Zeichen?' },
    { en: 'Mine. And I carry yours.', de: 'Meines. Und ich trage deines.' },
  ],
  bride_of_the_winter_king_qnv: [
    { en: 'You are not the bride I was promised.', de: 'Du bist nicht die versprochene Braut.' },
    { en: 'You are not the monster I was promised.', de: 'Du bist nicht das versprochene Ungeheuer.' },
    { en: 'Put out the torch.', de: 'Lösch die Fackel.' },
    { en: 'Not before you are warm.', de: 'Erst, wenn dir warm ist.' },
  ],
  someone_sleeps_upstairs_qnv: [
    { en: 'Listen. There it is again.', de: 'Hör doch. Da ist es wieder.' },
    { en: 'Nobody has lived there for six years.', de: 'Da wohnt seit sechs Jahren niemand.' },
    { en: 'Then who has just turned on the light?', de: 'Wer hat dann gerade das Licht angemacht?' },
    { en: 'Maya. Lock your door.', de: 'Maya. Schließ die Tür ab.' },
  ],
  the_widow_wore_diamonds_qnv: [
    { en: 'My condolences, Mrs Castellan.', de: 'Mein Beileid, Mrs Castellan.' },
    { en: 'Sit down. You are eating his dessert.', de: 'Setzen Sie sich. Sie essen seinen Nachtisch.' },
    { en: 'Those diamonds were stolen.', de: 'Diese Diamanten sind gestohlen.' },
    { en: 'One of you will tell me from whom.', de: 'Einer von Ihnen wird mir sagen, von wem.' },
  ],
  seven_days_before_you_qnv: [
    { en: 'You don’t know me yet.', de: 'Du kennst mich noch nicht.' },
    { en: 'Do you say that to everyone here?', de: 'Sagst du das hier zu jedem?' },
    { en: 'Only to the one I will lose on Sunday.', de: 'Nur zu dem, den ich am Sonntag verliere.' },
    { en: 'Then we have until Sunday.', de: 'Dann haben wir bis Sonntag.' },
  ],
  ember_and_oath_qnv: [
    { en: 'The dragon bows to a thief.', de: 'Der Drache verneigt sich vor einer Diebin.' },
    { en: 'Take off the chains, prince.', de: 'Nimm mir die Ketten ab, Prinz.' },
    { en: 'Swear that you won’t burn us.', de: 'Schwöre, dass du uns nicht verbrennst.' },
    { en: 'I only burn what lies to me.', de: 'Ich verbrenne nur, was mich belügt.' },
  ],
}
