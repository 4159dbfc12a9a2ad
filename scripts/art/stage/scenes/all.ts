import type { Scene } from '../scene'
import * as city from './city'
import * as dark from './dark'
import * as love from './love'
import * as magic from './magic'
import * as winter from './winter'

/** The scenes by the name of their series. `_2` is a second cover of the same series. */
export const scenes: Record<string, Scene> = {
  vows_for_my_enemy: dark.vowsForMyEnemy,
  the_wrong_groom: love.theWrongGroom,
  signed_by_the_billionaire: city.signedByTheBillionaire,
  mrs_hale_for_thirty_days: city.mrsHaleForThirtyDays,
  boyfriend_by_contract: city.boyfriendByContract,
  collateral_heart: dark.collateralHeart,
  guarding_miss_ashford: dark.guardingMissAshford,
  last_summer_at_lake_wren: love.lastSummerAtLakeWren,
  the_heiress_on_floor_nine: city.theHeiressOnFloorNine,
  midnight_at_hotel_aurelia: love.midnightAtHotelAurelia,
  objection_my_love: city.objectionMyLove,
  trouble_wears_eleven: winter.troubleWearsEleven,
  the_christmas_boyfriend: winter.theChristmasBoyfriend,
  salt_on_your_skin: love.saltOnYourSkin,
  a_governess_for_the_duke: magic.aGovernessForTheDuke,
  moonbound: magic.moonbound,
  moonbound_2: magic.moonboundWolf,
  bride_of_the_winter_king: winter.brideOfTheWinterKing,
  someone_sleeps_upstairs: dark.someoneSleepsUpstairs,
  the_widow_wore_diamonds: dark.theWidowWoreDiamonds,
  seven_days_before_you: magic.sevenDaysBeforeYou,
  ember_and_oath: magic.emberAndOath,
}
