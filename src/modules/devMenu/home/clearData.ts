import { queryKeys } from '@/client/queryKeys'
import { api, queryClient } from '@/client/serviceClient'
import type { LanguageCode } from '@/contract/languages'
import { handleSignOut } from '@/modules/account'
import {
  oneTrustIsEnabledSelector,
  oneTrustIsInitializedSelector,
  resetConsent,
} from '@/state/slices/oneTrustSlice'
import { localStorage } from '@/state/storage/localStorage'
import { secureStorage } from '@/state/storage/secureStorage'
import { store } from '@/state/store'

/** Takes all rewards of the user back at the service. */
export async function clearRewards(userId: string, language: LanguageCode) {
  const answer = await api.v1.reward.clearRewards.mutate()
  if (answer.status !== 200) throw answer
  void queryClient.invalidateQueries({ queryKey: queryKeys.reward.getRewards(userId, language).queryKey })
}

/** Makes the device one that has never had a user; only the developer's code stays. */
export async function clearUserData() {
  const state = store.getState()
  if (oneTrustIsEnabledSelector(state) && oneTrustIsInitializedSelector(state)) store.dispatch(resetConsent())
  await secureStorage.clearAllSecureStorageItems()
  // Before the sign-out, whose wipe would carry it over.
  localStorage.remove('didCompleteOnboarding')
  await handleSignOut({ resetOnboarding: true })
}
