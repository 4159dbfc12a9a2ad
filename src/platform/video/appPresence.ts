import { AppState, type AppStateStatus } from 'react-native'

/** After the viewer has left the app, picture-in-picture opens within this time. */
const PICTURE_IN_PICTURE_DELAY_MS = 1000

interface PresenceListeners {
  /** The app is in the background, or shows the clip in picture-in-picture. */
  onAwayChange: (isAway: boolean) => void
  onLeave: () => void
  onReturn: () => void
}

/**
 * Follows whether the viewer can see a clip. The system pauses players when the app moves to the background and never
 * resumes them, and Android keeps a clip playing after picture-in-picture was closed.
 */
export class AppPresence {
  isInPictureInPicture = false
  private appState = AppState.currentState
  private leftAt = 0
  private readonly subscription = AppState.addEventListener('change', (state) => this.handleChange(state))

  constructor(private readonly listeners: PresenceListeners) {}

  get isInBackground() {
    return this.appState === 'background'
  }

  get isClipVisible() {
    return !this.isInBackground || this.isInPictureInPicture
  }

  /** Whether picture-in-picture can still open. */
  get hasJustLeft() {
    return this.isInBackground && performance.now() - this.leftAt <= PICTURE_IN_PICTURE_DELAY_MS
  }

  setPictureInPicture(isOpen: boolean) {
    this.isInPictureInPicture = isOpen
    this.reportAway()
  }

  stop() {
    this.subscription.remove()
  }

  private handleChange(state: AppStateStatus) {
    const wasInBackground = this.isInBackground
    this.appState = state
    this.reportAway()
    if (this.isInBackground) {
      this.leftAt = performance.now()
      this.listeners.onLeave()
    } else if (wasInBackground) this.listeners.onReturn()
  }

  private reportAway() {
    this.listeners.onAwayChange(this.appState !== 'active' || this.isInPictureInPicture)
  }
}
