import type { ShareAction } from 'react-native'

/** A browser tells nothing of a success, and calls it an error when the viewer thinks better of it. */
export async function share(message: string): Promise<ShareAction> {
  if (!navigator.share) throw new Error('Share is not supported in this browser')
  try {
    await navigator.share({ text: message })
    return { action: 'sharedAction' }
  } catch (error) {
    if (error instanceof DOMException && error.name === 'AbortError') return { action: 'dismissedAction' }
    throw error
  }
}
