/**
 * Parts of series slugs for each genre. After onboarding, the app opens the first series on the shelves whose slug
 * contains one of them.
 */
export const mapSelectedOnboardingGenreToSeries: Readonly<Record<string, readonly string[]>> = {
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
