export type Connection = 'good' | 'slow' | 'stalled' | 'offline'

/** A view that the viewer can see. */
export interface Element {
  tag: number
  label?: string
  testId?: string
  text?: string
  isChecked?: boolean
}

/** A dialog of the system. */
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
 * What can happen to a phone, and what its viewer sees; `../standIns/index.js` implements it. Everything happens
 * immediately. Functions that need a view return false while there is none.
 */
export interface Device {
  // The screen. Views are found by label, test id or text, also behind other screens.
  press(label: string, ms: number): boolean
  touch(tag: number, ms: number): boolean
  type(label: string, text: string): boolean
  /** Scrolls the pager in front to its next page, or with -1 to the previous one. */
  swipe(direction?: 1 | -1): boolean
  /** Drags a finger between two positions on a view, from 0 (left) to 1 (right); taps if they are equal. */
  slide(label: string, from: number, to: number): boolean
  /** Android's back button or gesture. */
  pressBack(): void
  getElements(): Element[]
  getTexts(): string[]
  /** True if a native view with this in its name exists. */
  hasView(name: string): boolean
  /** True if a screen reader reaches the view with this label. */
  isAccessible(label: string): boolean
  isClipVisible(player: number): boolean
  alerts: SystemAlert[]

  // The app
  launchApp(): void
  leaveApp(): void
  returnToApp(): void
  /** Follows a link in another app. */
  openLink(url: string): void
  lock(): void
  unlock(): void
  turnScreenOff(): void
  openControlCenter(): void
  closeControlCenter(): void
  setConnection(connection: Connection): void
  /** The system needs the memory of all web views. */
  killWebViews(): void

  // Sound
  getPlayers(): Player[]
  /** The addresses of the clips that can be heard. */
  getPlayingClips(): string[]
  closePictureInPicture(): void
  replayInPictureInPicture(): void
  /** A call arrives, or another app plays. */
  interruptAudio(): void
  disconnectHeadphones(): void
  pressHeadphoneButton(): void

  // Notifications and services
  /** The CRM sends a push with a link while the app is open. */
  receivePush(link: string): void
  tapNotification(): boolean
  /** True once the app has told the link service whether the viewer allows tracking. */
  hasTrackingChoice(): boolean
}
