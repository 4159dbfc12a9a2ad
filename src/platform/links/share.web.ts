import { copyText } from '../device/clipboard'
import type { ShareResult } from './share.types'

/** A browser tells nothing of a success, and calls it an error when the viewer thinks better of it. */
export async function share(message: string): Promise<ShareResult> {
  if (!navigator.share) {
    if (!(await copyText(message))) throw new Error('The browser neither shares nor copies')
    return { action: 'copied' }
  }
  try {
    await navigator.share({ text: message })
    return { action: 'sharedAction' }
  } catch (error) {
    if (error instanceof DOMException && error.name === 'AbortError') return { action: 'dismissedAction' }
    throw error
  }
}
