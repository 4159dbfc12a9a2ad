/** Series on the intro's cover wall, T1 to T22: a cover is named `<stem>_qnv<language suffix>`. */
export const onboardingCoverStems = [
  'signed_by_the_billionaire',
  'vows_for_my_enemy',
  'bride_of_the_winter_king',
  'midnight_at_hotel_aurelia',
  'boyfriend_by_contract',

  'moonbound',
  'mrs_hale_for_thirty_days',
  'trouble_wears_eleven',
  'collateral_heart',
  'the_widow_wore_diamonds',

  'the_heiress_on_floor_nine',
  'salt_on_your_skin',
  'the_wrong_groom',
  'the_christmas_boyfriend',
  'guarding_miss_ashford',

  'last_summer_at_lake_wren',
  'objection_my_love',
  'seven_days_before_you',
  'a_governess_for_the_duke',
  'someone_sleeps_upstairs',

  'last_summer_at_lake_wren_2',
  'ember_and_oath',
] as const

/** The series that fit each onboarding genre, as stems of their slugs. */
export const onboardingSeriesByGenre = {
  enemiesToLovers: ['vows_for_my_enemy_qnv'],
  forbiddenLove: ['the_wrong_groom_qnv'],
  billionaireRomance: ['signed_by_the_billionaire_qnv'],
  fakeDating: ['mrs_hale_for_thirty_days_qnv', 'boyfriend_by_contract_qnv'],
  darkRomance: ['collateral_heart_qnv'],
  forbiddenLoveAlt: ['guarding_miss_ashford_qnv'],
  youngAdult: ['last_summer_at_lake_wren_qnv'],
  fakeIdentity: ['the_heiress_on_floor_nine_qnv'],
  steamyRomance: ['midnight_at_hotel_aurelia_qnv'],
  enemiesToLoversAlt: ['objection_my_love_qnv'],
  youngAdultAlt: ['trouble_wears_eleven_qnv'],
  fakeDatingAlt: ['the_christmas_boyfriend_qnv'],
  steamyRomanceAlt: ['salt_on_your_skin_qnv'],
  forbiddenLoveAltAlt: ['a_governess_for_the_duke_qnv'],
  paranormalFantasy: ['moonbound_qnv'],
}
