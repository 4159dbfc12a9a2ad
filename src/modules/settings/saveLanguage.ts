import { queryClient } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import type { LanguageCode } from '@/contract/languages'
import { activityControllerModule } from '@/modules/countdownActivity'
import { setLanguage } from '@/state/slices/persistedLocalDataSlice'
import { store } from '@/state/store'

/**
 * Changes the app's language. Cached responses in the previous language are removed if they are large, and otherwise
 * refetched when they are next needed.
 */
export function saveLanguage({ from, to }: { from: LanguageCode; to: LanguageCode }) {
  const { userId } = store.getState().user
  // These can have a megabyte each, and would stay on the device for a month.
  queryClient.removeQueries({ queryKey: queryKeys.shelves.all._def })
  queryClient.removeQueries(queryKeys.search.prefetchData(userId, from))
  for (const queryKey of [
    queryKeys.reward.getRewards(userId, from).queryKey,
    queryKeys.series.playlistItems._def,
  ]) {
    // Don't refetch yet: the response would be in the new language, but stored under the previous language's key.
    void queryClient.invalidateQueries({ queryKey, refetchType: 'none' })
  }
  store.dispatch(setLanguage(to))
  // Updates the language of the countdown on the lock screen.
  void activityControllerModule.runSeriesActivity()
}
