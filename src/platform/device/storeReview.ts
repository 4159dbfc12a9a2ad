import { isAvailableAsync, requestReview } from 'expo-store-review'

/** Opens the app store's dialog for ratings. Returns false if there is none, as in browsers. */
export async function requestStoreReview() {
  if (!(await isAvailableAsync())) return false
  await requestReview()
  return true
}
