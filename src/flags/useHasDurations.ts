import { useSafeABTest } from './useSafeABTest'

/** Movie mode needs the durations of all episodes, which come with the playlist. */
export const useHasDurations = () =>
  useSafeABTest('testHorizontal').payload?.isHorizontalSupportAvailableInApp ?? false
