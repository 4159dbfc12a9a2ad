export type Connection = 'good' | 'slow' | 'stalled' | 'offline'

/** A view that the viewer can see. */
export interface Element {
  tag: number
  label?: string
  testId?: string
  text?: string
  isChecked?: boolean
}

export interface SystemAlert {
  title: string
  message?: string
  buttons: string[]
  press(index: number): void
}

export interface Player {
  clip: string | null
  status: 'idle' | 'loading' | 'readyToPlay' | 'error'
  isRunning: boolean
  isPlayRequested: boolean
  positionMs: number
  isVisible: boolean
}

/**
 * Simulates a viewer's actions and other events on a phone, and reads what the phone shows. Implemented by
 * `../standIns/index.js`. Functions that need a view don't wait for it: they return false if it doesn't exist.
 */
export interface Device {
  // The screen. Functions find views by label, test id or text, even behind other screens.
  press(label: string, ms: number): boolean
  touch(tag: number, ms: number): boolean
  type(label: string, text: string): boolean
  /** Scrolls the visible pager to its next page, or with -1 to the previous one. */
  swipe(direction?: 1 | -1): boolean
  /** Drags a finger between two positions on a view, from 0 (left) to 1 (right); taps if they are equal. */
  slide(label: string, from: number, to: number): boolean
  /** Android's back button or gesture. */
  pressBack(): void
  getElements(): Element[]
  getTexts(): string[]
  /** True if there is a native view whose name contains this text. */
  hasView(name: string): boolean
  /** True if a screen reader reaches the view with this label. */
  isAccessible(label: string): boolean
  isClipVisible(player: number): boolean
  alerts: SystemAlert[]

  // The app
  launchApp(): void
  leaveApp(): void
  returnToApp(): void
  /** Taps a link in another app, which opens this one. */
  openLink(url: string): void
  /** Taps a link after Android has closed the app's window, but not its JavaScript. */
  openLinkInNewWindow(url: string): void
  lock(): void
  unlock(): void
  turnScreenOff(): void
  openControlCenter(): void
  closeControlCenter(): void
  setConnection(connection: Connection): void
  /** Ends the processes of all web views, as the system does when it needs memory. */
  killWebViews(): void
  /** Sends a message from the page of each web view to the app. */
  postFromWebViews(data: string): void

  // Sound
  getPlayers(): Player[]
  /** Returns the URLs of the clips that are playing. */
  getPlayingClips(): string[]
  closePictureInPicture(): void
  replayInPictureInPicture(): void
  /** Pauses all clips, as a phone call or the sound of another app does. */
  interruptAudio(): void
  disconnectHeadphones(): void
  pressHeadphoneButton(): void

  // Notifications and services
  /** Simulates a push of the CRM with a link, while the app is open. */
  receivePush(link: string): void
  tapNotification(): boolean
  /** True once the app has told the link service whether the viewer allows tracking. */
  hasTrackingChoice(): boolean
}
