import { queryKeys } from '@/client/queryKeys'
import { queryClient } from '@/client/serviceClient'
import type { LanguageCode } from '@/contract/languages'
import { activityControllerModule } from '@/modules/countdownActivity'
import { setLanguage } from '@/state/slices/persistedLocalDataSlice'
import { store } from '@/state/store'

/** What was fetched in the language so far is asked for anew when it is next shown. */
export function saveLanguage({ from, to }: { from: LanguageCode; to: LanguageCode }) {
  const { userId } = store.getState().user
  for (const queryKey of [
    queryKeys.shelves.all._def,
    queryKeys.reward.getRewards(userId, from).queryKey,
    queryKeys.search.prefetchData(userId, from).queryKey,
    queryKeys.series.playlistItems._def,
  ]) {
    // Fetched at once, it would come in the new language and be kept as the old one's.
    void queryClient.invalidateQueries({ queryKey, refetchType: 'none' })
  }
  store.dispatch(setLanguage(to))
  // The lock screen's texts are the app's.
  void activityControllerModule.runSeriesActivity()
}
