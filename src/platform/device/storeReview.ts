import { isAvailableAsync, requestReview } from 'expo-store-review'

/** Asks for a rating in the app store's own dialog; false where there is none, as in a browser. */
export async function requestStoreReview() {
  if (!(await isAvailableAsync())) return false
  await requestReview()
  return true
}
