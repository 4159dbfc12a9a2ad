/*
 * Holds the English subtitle text, which is also the reference for the other languages.
 * `subtitlesPath` counts the scenes of a series here, whatever language is asked for, and uses
 * that count to turn an episode number into a scene number. `writeSubtitles` then reads the scene
 * with that number from the text of the requested language. The test compares the lines per scene
 * of each language with this object, so a change of structure here has to be made in the
 * translations too, while a change of wording alone doesn't affect paths or times.
 */
import type { SeriesLines } from '../dialogues'

export const en: SeriesLines = {
  vows_for_my_enemy_qnv: `
    You brought a knife to our wedding.
    You brought your family.
    Then smile. They are all watching.
    I hate that you look good in white.

    That bullet was meant for me.
    I know. I saw him aim.
    Then why did you step in front of it?

    I swore to protect you. Before a priest.
    You were lying.
    Only about hating you.

    It was my father who gave the order.
    And my brother who loaded the gun.
    Then we have nobody left but each other.`,
  the_wrong_groom_qnv: `
    We have met before.
    No. I would remember you.
    The night train. You kept my scarf.
    Please. Tomorrow I marry your sister.

    You never told me your name.
    You got off before I could.
    I waited on that platform for an hour.

    I said yes to her because I had lost you.
    She is choosing the flowers right now.
    Tell me to keep quiet, and I will.

    My sister has found the scarf.
    What did you tell her?
    Nothing. She asked me who had cried into it.`,
  signed_by_the_billionaire_qnv: `
    Clause seven: no falling in love.
    Mr Crane, you flatter yourself.
    I wrote it to protect myself.
    Then why are your hands shaking?

    Clause twelve: dinner, every Friday.
    Last week you sent your driver and a salad.
    Tonight I came myself. Without the salad.

    You bought the house next to my theatre.
    Its roof was leaking into yours.
    That isn’t in the contract.

    Our year ends at midnight.
    Then hand me the pen.
    I have burnt the contract, Ava.`,
  mrs_hale_for_thirty_days_qnv: `
    Day one. You sleep on the left.
    Husbands sleep near the door.
    Who says so?
    Your grandmother. She is behind you.

    And how did he propose, my dear?
    On one knee, in the rain.
    It was a bus shelter, Grandma.

    Day nineteen. You are on my pillow.
    Your pillow came to me.
    Rule three, June.

    I signed the will two weeks ago.
    Then why didn’t you tell us?
    You two had just stopped pretending.`,
  boyfriend_by_contract_qnv: `
    Page two: no kissing without witnesses.
    The cat is watching.
    The cat can’t sign anything.
    Then let’s change page two.

    Page five: we share one dessert.
    I never wrote a page five.
    I did. Last night.

    Why are you here? Nobody is watching.
    I know. I checked.
    Then this isn’t in the contract.

    It says here that we end on Friday.
    I can’t read my own handwriting.
    Good. Neither can I.`,
  collateral_heart_qnv: `
    My brother owes you, not me.
    I never collect from cowards.
    And if I run?
    Then I hope you run to me.

    No door here locks from the inside.
    Nor from the outside.
    So I could leave?

    You have stood at the gate since midnight.
    It was open.
    It has always been open, Lena.

    My brother is back at your table.
    He has offered me your name again.
    Then deal me in.`,
  guarding_miss_ashford_qnv: `
    Stay behind me, Miss Ashford.
    Celeste. You have seen me cry.
    I saw nothing. That is the job.
    Then look at me now.

    The shot came from your own balcony.
    Only my family has the key.
    That is what worries me.

    You took the bullet out yourself?
    I have had practice.
    Hold still. This time it’s my turn.

    Your father has just dismissed me.
    Then you are no longer on duty.
    No, Celeste. Not any more.`,
  last_summer_at_lake_wren_qnv: `
    I wrote you nineteen letters.
    I have read each one a hundred times.
    So why did you stop answering?
    Ask the lake. It knows.

    There is a tin box under the jetty.
    Leave it down there, Sadie.
    It has my name on it.

    You answered. All nineteen times.
    I never dared to post them.
    This one says that you love me.

    Tomorrow you go east, and I go west.
    Then write to me.
    No. I have changed my college.`,
  the_heiress_on_floor_nine_qnv: `
    You missed a spot.
    So did the auditors, sir.
    Who are you really?
    The one who signs your salary.

    Then why do you mop the floor?
    Nobody whispers in front of a cleaner.
    And what have you heard?

    My grandfather’s last tea was made here.
    I made it myself that night.
    I know. That’s why I’m asking you.

    The poison was meant for me.
    Somebody swapped the cups.
    Clara, the door. We are not alone.`,
  midnight_at_hotel_aurelia_qnv: `
    One room left. One bed.
    No names. No Monday.
    And if I want a Monday?
    Then don’t stop talking.

    This is Mr Stone, your new director.
    Pleased to meet you.
    You left an earring at the hotel.

    Page nine needs your signature.
    It needs a closed door.
    Mr Stone, the walls are made of glass.

    I have handed in my notice.
    You have been here for three weeks.
    Three weeks too long as your boss.`,
  objection_my_love_qnv: `
    Objection. Counsel is staring.
    Overruled. She started it.
    I will destroy you in there.
    Dinner first?

    You ordered my favourite wine.
    One should know one’s opponent.
    Then you know that I always win.

    The lift is stuck.
    You pressed the button, Sterling.
    I have the right to remain silent.

    Our clients want to marry again.
    Whom?
    Each other. We have lost our case.`,
  trouble_wears_eleven_qnv: `
    This is my ice, number eleven.
    Then teach me not to fall.
    Lesson one: let go of the wall.
    Only if I can hold on to you.

    Midnight was an hour ago.
    I brought cocoa and an apology.
    Skates on. The cocoa stays with me.

    You haven’t jumped since last winter.
    I fell in front of nine thousand people.
    Tonight there is only me.

    My final is on the day of your match.
    I know. I gave the eleven away.
    You did what?`,
  the_christmas_boyfriend_qnv: `
    Please pretend that you like me.
    For how long?
    Until the goose is eaten.
    Holly, it’s a very big goose.

    My mother has given us one room.
    And one very small bed.
    It’s two nights, Ben. Breathe in.

    My ex is at the door.
    Your ex is my little brother.
    Quick. Take my hand.

    Your train left an hour ago.
    I know. I heard it.
    And you went on peeling potatoes?`,
  salt_on_your_skin_qnv: `
    You came to tear down my house.
    I came for one week.
    It has been five.
    The tide keeps bringing me back.

    Your boat is leaking.
    It’s your boat. I only row it.
    Then swim. The last one cooks.

    Nobody else knows this bay?
    My mother did. And one man.
    What was his name?

    That is my father in the photograph.
    She kept it for thirty years.
    And the house. For him.`,
  a_governess_for_the_duke_qnv: `
    You were told to stay out of this wing.
    Your piano was calling, Your Grace.
    Nobody has played it for ten years.
    Then who is playing now?

    The children sing at breakfast.
    In French, Your Grace.
    They haven’t sung since their mother died.

    Whose portrait faces the wall?
    A woman who trusted me.
    Then let her see the room again.

    My sister wants you gone by morning.
    And what do you want?
    Play, Miss Hartley. Wake the whole house.`,
  moonbound_qnv: `
    I came to kill you, Alpha.
    The moon has other plans.
    What is this mark?
    Mine. And I carry yours.

    My father will come with silver.
    Let him. You are one of us now.
    I belong to nobody.

    You ran with the pack last night.
    I don’t remember anything.
    You were laughing, Rhea.

    The hunters know where we sleep.
    Who told them?
    I did. Before I knew you.`,
  bride_of_the_winter_king_qnv: `
    You are not the bride I was promised.
    You are not the monster I was promised.
    Put out the torch.
    Not before you are warm.

    Where are the other brides?
    Beyond the mountains, where it is warm.
    You let them go?

    You came to burn down my palace.
    I did. Then I saw you shiver.
    Nobody has noticed for a hundred years.

    If the winter ends, so do you.
    Light the torch, Wilda.
    Not without you.`,
  someone_sleeps_upstairs_qnv: `
    Listen. There it is again.
    Nobody has lived there for six years.
    Then who has just turned on the light?
    Maya. Lock your door.

    I have a key to that flat.
    Since when?
    Since the night she disappeared.

    The bed up here is still warm.
    Don’t touch anything.
    Daniel, this is a photograph of me.

    It’s 3:07. Where are you?
    On the stairs. I’m coming down.
    Then who is standing beside me?`,
  the_widow_wore_diamonds_qnv: `
    My condolences, Mrs Castellan.
    Sit down. You are eating his dessert.
    Those diamonds were stolen.
    One of you will tell me from whom.

    Your husband had four partners.
    Three have come to dinner.
    And where is the fourth?

    I am wearing the evidence, Inspector.
    Those stones are glass.
    Exactly. So who has the real ones?

    We have opened the coffin.
    Let me guess. It was empty.
    How long have you known?`,
  seven_days_before_you_qnv: `
    You don’t know me yet.
    Do you say that to everyone here?
    Only to the one I will lose on Sunday.
    Then we have until Sunday.

    Don’t take the 8:14 tomorrow.
    How do you know my train?
    I have missed it with you before.

    You said that I would kiss you on Friday.
    It’s only Thursday.
    Then I have just changed the future.

    Stay away from platform four today.
    And where will you be?
    In your place.`,
  ember_and_oath_qnv: `
    The dragon bows to a thief.
    Take off the chains, prince.
    Swear that you won’t burn us.
    I only burn what lies to me.`,
}
