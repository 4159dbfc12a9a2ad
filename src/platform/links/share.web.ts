import { copyText } from '../device/clipboard'
import type { ShareResult } from './share.types'

/** Opens the browser's share sheet. If the browser has none, copies the text to the clipboard instead. */
export async function share(message: string): Promise<ShareResult> {
  if (!navigator.share) {
    if (!(await copyText(message))) throw new Error('The browser can neither share nor copy')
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
