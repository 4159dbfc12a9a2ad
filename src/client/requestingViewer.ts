import { store } from '@/state/store'
import { signIn } from './signIn'

/**
 * The user id that a request is sent with now, or an empty string if there is no viewer yet. Right after a login the
 * sign-in SDK already knows the new user, but the store doesn't yet.
 */
export const getViewerId = () => signIn.currentUser()?.uid ?? store.getState().user.userId

let viewerIsKnown = Promise.resolve()
let resolveViewer: (() => void) | undefined

/**
 * Makes requests wait until the sign-in provider has confirmed the viewer. In the meantime, a returning viewer already
 * sees the stored data.
 */
export function pauseRequests() {
  if (resolveViewer) return
  viewerIsKnown = new Promise((resolve) => {
    resolveViewer = resolve
  })
}

export function resumeRequests() {
  resolveViewer?.()
  resolveViewer = undefined
}

export const untilViewerIsKnown = () => viewerIsKnown
