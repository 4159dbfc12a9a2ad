import { isAvailableAsync, requestReview } from 'expo-store-review'

/** Opens the app store's dialog for ratings. Returns false where that dialog doesn't exist, for example in browsers. */
export async function requestStoreReview() {
  if (!(await isAvailableAsync())) return false
  await requestReview()
  return true
}
