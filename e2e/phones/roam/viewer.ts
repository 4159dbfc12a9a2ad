import type { LocalService } from '../../helpers/localService'
import type { Connection, Element } from '../phone/device'
import type { Launch, Phone } from '../phone/startPhone'

/** Thrown if the app has a fault. Any other error is a fault of the code in this folder. */
export class Fault extends Error {}

export const nameClip = (url: string | null) =>
  /(\w+)_qnv\/([\w-]+)/
    .exec(url ?? '')
    ?.slice(1)
    .join('/') ?? ''
export const buyLabel = /^(Skip the Wait|Unlock now)$/i

/** A simulated viewer who performs random actions, and the state that the app should have after them. */
export class Viewer {
  whereabouts: 'inApp' | 'away' | 'locked' = 'inApp'
  leftAt = 0
  connection: Connection = 'good'
  connectionChangedAt = 0
  openedLinkAt = Number.NEGATIVE_INFINITY
  /** Whether the clip in view should play. Undefined if this is uncertain. */
  shouldPlay: boolean | undefined
  /** True if the viewer may have opened another clip. Otherwise the episodes must follow each other in order. */
  hasNavigated = true
  lastClip = ''
  lastClipAt = 0
  /** The clip and the position at which the viewer last left the app. */
  left: { clip: string; positionMs: number } | undefined
  /** The user id with which the viewer last signed up. */
  accountId: string | undefined
  /** The expected balance. Undefined after a sign-out. */
  coins: number | undefined = 0
  /** Taps on buttons that spend coins. */
  purchaseTaps: { at: number; isAutomatic?: boolean }[] = []
  /** Contains unlocked episodes and their series. The value of a series is true if automatic unlocking is on. */
  purchases = new Map<string, boolean>()
  checkedExchanges = 0

  constructor(
    public phone: Phone,
    readonly launch: (how?: Launch) => Phone,
    readonly service: LocalService,
    readonly isVerbose: boolean,
  ) {}

  log(text: string) {
    if (this.isVerbose) console.log(text)
  }
  /** Call this after a step that may open another clip. Leave out `shouldPlay` if both values are possible. */
  navigate(shouldPlay?: boolean) {
    this.shouldPlay = shouldPlay
    this.hasNavigated = true
  }

  matches =
    (name: string | RegExp) =>
    ({ label, testId, text }: Element) =>
      [label, testId, text].some((own) => own && (typeof name === 'string' ? own === name : name.test(own)))
  has = (name: string | RegExp) => this.phone.getElements().some(this.matches(name))
  /** Returns undefined while the app ignores taps, which it does right after a new screen has appeared. */
  findTouchable = (name: string | RegExp) =>
    this.has('touch-shield') ? undefined : this.phone.getElements().findLast(this.matches(name))

  async touch(element: Element | undefined) {
    if (!element) return false
    this.phone.touch(element.tag, 20)
    await this.phone.wait(25)
    return true
  }
  press = (name: string | RegExp) => this.touch(this.findTouchable(name))

  getPlaying = () => this.phone.getPlayers().filter(({ isRunning }) => isRunning)
  isInApp = () => this.whereabouts === 'inApp'
  isOnClip = () => this.isInApp() && this.has('seek-slider')
  isInPlayer = () => this.isInApp() && this.has(/^(player-back|seek-slider)$/)
  isConnected = () => this.connection === 'good' || this.connection === 'slow'
  hasBeenConnectedFor = (ms: number) =>
    this.isConnected() && this.phone.now() - this.connectionChangedAt >= ms
  findUserId = () =>
    this.phone.exchanges.findLast(({ headers }) => headers['user-id'])?.headers['user-id'] ?? ''

  /** Compares ids, because a sign-out fails without a connection, and then the viewer stays signed in. */
  hasAccount = () => this.accountId === this.findUserId()

  setConnection(connection: Connection) {
    this.phone.setConnection(connection)
    if (connection !== 'slow') this.connectionChangedAt = this.phone.now()
    this.connection = connection
  }

  describe() {
    const texts = this.phone.getElements().flatMap(({ text }) => text ?? [])
    const players = this.phone.getPlayers().filter(({ clip }) => clip)
    return [
      texts.join(' | ').slice(0, 300),
      ...players.map(({ clip, status, isRunning, isPlayRequested, isVisible, positionMs }) => {
        const state = isRunning ? 'plays' : isPlayRequested ? 'should play' : 'paused'
        return `${nameClip(clip)} ${state}, ${status}, ${isVisible ? 'visible' : 'hidden'}, ${Math.round(positionMs)} ms`
      }),
      ...this.phone.alerts.map(({ title }) => `alert: ${title}`),
    ]
      .map((line) => `      ${line}`)
      .join('\n')
  }
}
