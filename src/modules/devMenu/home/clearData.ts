import { queryClient } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import { api } from '@/client/serviceClient'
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

export async function clearRewards(userId: string, language: LanguageCode) {
  const response = await api.v1.reward.clearRewards.mutate()
  if (response.status !== 200) throw response
  void queryClient.invalidateQueries({ queryKey: queryKeys.reward.getRewards(userId, language).queryKey })
}

/** Resets the app to its state after the installation, but keeps the password of the developer menu. */
export async function clearUserData() {
  const state = store.getState()
  if (oneTrustIsEnabledSelector(state) && oneTrustIsInitializedSelector(state)) store.dispatch(resetConsent())
  await secureStorage.clearAllSecureStorageItems()
  // Remove this value now, because `handleClearUserCachedData` would preserve it during the sign-out.
  localStorage.remove('didCompleteOnboarding')
  await handleSignOut({ resetOnboarding: true })
}
