import { AppState, type AppStateStatus } from 'react-native'

/** When the viewer leaves the app, picture-in-picture opens within this time, if at all. */
const PICTURE_IN_PICTURE_DELAY_MS = 1000

interface PresenceListeners {
  /** `isAway` is true while the app is in the background or shows the clip in picture-in-picture. */
  onAwayChange: (isAway: boolean) => void
  onLeave: () => void
  onReturn: () => void
}

/** Tracks whether the viewer can see a clip, in the app or in picture-in-picture. */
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

  /** True for a moment after the viewer has left the app. During this time, picture-in-picture may still open. */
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
