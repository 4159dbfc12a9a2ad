import { randomUUID } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import type { ExpoConfig } from 'expo/config'
import { androidFonts } from '../../config/withAndroidFonts'
import { createClock } from './clock'
import { type ExpoModules, readExpoModules } from './interfaces/expoModules'
import { type Platform, readReactModules } from './interfaces/reactModules'
import { listFiles } from './interfaces/sources'
import { createRealm } from './realm'

const TIME_LIMIT = 60_000
const versionOf = (name: string): string => require(`${name}/package.json`).version

/** Good, with a connection that carries nothing, or without any. */
type Line = 'good' | 'stuck' | 'lost'

/** What a hand and an eye can do with the phone. */
interface Screen {
  start(): void
  press(label: string, ms: number): boolean
  type(label: string, text: string): boolean
  swipe(way?: 1 | -1): boolean
  slide(label: string, from: number, to: number): boolean
  texts(): string[]
  openLink(url: string): void
  isPictureShown(player: number): boolean
  hasView(name: string): boolean
  endPages(): void
  isHeard(label: string): boolean
  isLinkServiceTold(): boolean
  leave(isLocked?: boolean): void
  turnScreenOff(): void
  replay(): void
  pressHeadphones(): void
  cover(isCovered: boolean): void
  comeBack(): void
  unlock(): void
  closeSmallWindow(): void
  silence(): void
  loseHeadphones(): void
  goBack(): void
  getSounding(): string[]
  turnLine(quality: Line): void
  receiveCrmPush(message: object): void
  tapNotification(): boolean
}

interface Request {
  method: string
  headers?: [string, string][]
  body?: Uint8Array
}

/** What the viewer has tapped elsewhere: a link, or a notification with one. */
export interface Opening {
  link: string
  isPush?: boolean
}

/** What a phone keeps when the app is ended. */
const createMemory = () => ({
  androidId: randomUUID(),
  secrets: new Map<string, string>(),
  stores: new Map<string, Map<string, unknown>>(),
  /** Of the consent service: whether everything is allowed. */
  consent: undefined as boolean | undefined,
  isLinkTrackingOff: false,
})

export interface Start {
  /** That of an earlier start: the app is opened again. */
  memory?: ReturnType<typeof createMemory>
  /** Nobody has unlocked the phone since its own start. A push may start the app before. */
  isLocked?: boolean
  /** Of the phone, or that its settings give the app alone. */
  language?: string
  /** Left out: from the home screen or the recent apps. */
  opening?: Opening
  /** By a silent push, in the background. */
  isUnseen?: boolean
  /** The app's thread is never idle. */
  isSlow?: boolean
}

/** The engine's own world with the bundle in it, and stand-ins for everything native. */
export function startPhone(
  platform: Platform,
  bundle: string,
  config: ExpoConfig,
  { memory = createMemory(), isLocked = false, isUnseen = isLocked, language = 'en', ...start }: Start = {},
) {
  const realm = createRealm()
  const uiThread = createRealm()
  const failures = new Set<string>()
  const played: { clip: string; player: number }[] = []
  const activities: string[] = []
  const messages: object[] = []
  const clock = createClock()
  let visits = 0

  const fail = (text: unknown) => void failures.add(String(text).slice(0, 2000))
  function guard<Result>(run: () => Result) {
    try {
      return run()
    } catch (error) {
      fail((error as Error).stack ?? error)
      return undefined
    }
  }

  const [major, minor, patch] = versionOf('react-native').split('.').map(Number)
  const installNativeSide = realm.load(join(__dirname, 'native/index.js')) as (phone: object) => Screen
  // The engine has these of its own.
  Object.assign(realm.global, { TextEncoder, atob, btoa })
  const screen = installNativeSide({
    isIos: platform === 'ios',
    isLocked,
    language,
    isUnseen,
    memory,
    ...start,
    config,
    faces: new Set(Object.keys(androidFonts)),
    window: { width: 390, height: 844, scale: 3, fontScale: 1 },
    insets: { top: 47, right: 0, bottom: 34, left: 0 },
    versions: {
      reactNative: { major, minor, patch },
      worklets: versionOf('react-native-worklets'),
      reanimated: versionOf('react-native-reanimated'),
    },
    interfaces: {
      reactModules: readReactModules(platform),
      expoModules: readExpoModules(platform),
      expoViews: readViews(),
      widgetNames: readWidgetNames(),
    },
    ui: {
      ...uiThread,
      makeObject: uiThread.run('() => ({})'),
      makeArray: uiThread.run('Array.of'),
    },
    now: clock.now,
    randomUUID,
    fail,
    played,
    activities,
    startTimer: (run: () => void, ms?: number, repeats?: boolean) =>
      clock.startTimer(() => void guard(run), ms, repeats),
    stopTimer: clock.stopTimer,
    async fetch(url: string, { method, headers, body }: Request) {
      if (url.endsWith('/visits')) visits += 1
      const response = await fetch(url, { method, headers, body: body && Buffer.from(body) })
      const text = url.includes('/inApp/getMessages')
        ? JSON.stringify({ inAppMessages: messages })
        : await response.text()
      return { status: response.status, url, headers: [...response.headers], text }
    },
  })
  guard(() => {
    realm.run(readFileSync(bundle, 'utf8'), `${platform}.js`)
    screen.start()
  })

  /** Waits until the phone has come so far; a failure of any kind ends it. */
  async function until(what: string, isDone: () => boolean) {
    const limit = clock.now() + TIME_LIMIT
    while (!guard(isDone)) {
      if (failures.size === 0 && clock.now() > limit)
        fail(`${what} did not come. On screen: ${screen.texts().join(' | ')}`)
      if (failures.size > 0) throw new Error([...failures].join('\n'))
      await wait(50)
    }
  }

  return {
    memory,
    until,
    /** Taps what has this text or label as soon as it is there. */
    async tap(label: string) {
      await clock.pass(500) // as long as a hand needs
      await until(`"${label}"`, () => screen.press(label, 20))
    },
    /** Keeps the finger there. */
    hold: (label: string, ms: number) => until(`"${label}"`, () => screen.press(label, ms)),
    type: (label: string, text: string) => until(`The field "${label}"`, () => screen.type(label, text)),
    leave: () => guard(() => screen.leave()),
    lock: () => guard(() => screen.leave(true)),
    /** Over the small window. */
    turnScreenOff: () => guard(screen.turnScreenOff),
    replayInSmallWindow: () => guard(screen.replay),
    /** With the Control Centre. */
    cover: (isCovered: boolean) => guard(() => screen.cover(isCovered)),
    comeBack: () => guard(screen.comeBack),
    /** And open the app. */
    unlock: () => guard(screen.unlock),
    closeSmallWindow: () => guard(screen.closeSmallWindow),
    /** A call comes, or another app speaks. */
    silence: () => guard(screen.silence),
    loseHeadphones: () => guard(screen.loseHeadphones),
    /** An earbud that is put back in does it, too. */
    pressHeadphones: () => guard(screen.pressHeadphones),
    /** With Android's button or gesture. */
    goBack: () => guard(screen.goBack),
    turnLine: (quality: Line) => guard(() => screen.turnLine(quality)),
    /** So much of the phone's time, in ms, passes in a moment. */
    pass: clock.pass,
    /** The addresses of the clips that can be heard. */
    getSounding: () => guard(screen.getSounding) ?? [],
    getTexts: () => guard(screen.texts) ?? [],
    /** A push of the CRM's, while the app is in front. */
    receivePush: (uri: string) =>
      guard(() => screen.receiveCrmPush({ title: 'Title', body: 'Text', data: { uri } })),
    /** One of the CRM's, which the app finds when the viewer comes back to it. */
    sendMessage: (html: string) => void messages.push({ messageId: `${messages.length}`, content: { html } }),
    tapNotification: () => until('A notification', screen.tapNotification),
    /** Also what lies behind other screens counts. */
    async see(text: string, times = 1) {
      await wait(500) // as long as screens need to change
      await until(
        `"${text}" × ${times}`,
        () => screen.texts().filter((each) => each === text).length === times,
      )
    },
    /** A text that begins so. */
    read: (text: string | RegExp) =>
      until(`"${text}"`, () => screen.texts().some((shown) => shown.search(text) === 0)),
    /** One of the system's own. */
    seeView: (name: string) => until(`The view ${name}`, () => screen.hasView(name)),
    /** The system needs the room of all web pages, as while the app is away. */
    endPages: () => guard(screen.endPages),
    /** What has this label stays out of a screen reader's way. */
    missLabel: (label: string) => until(`A screen reader without "${label}"`, () => !screen.isHeard(label)),
    /** In this run, without leaving the app. */
    tellLinkService: () => until("The link service's word on the viewer's consent", screen.isLinkServiceTold),
    /** On the lock screen. */
    seeActivity: (text: string) =>
      until(`"${text}" on the lock screen`, () => activities.some((all) => all.includes(text))),
    swipe: (way?: 1 | -1) => until('A pager', () => screen.swipe(way)),
    /** From one part of its width to another, else a tap there. */
    slide: (label: string, from: number, to = from) => until(label, () => screen.slide(label, from, to)),
    /** As from another app. */
    openLink: (url: string) => guard(() => screen.openLink(url)),
    /** Waits for a clip of this name to start anew, and to be seen. */
    async watch(name: string) {
      await until(`The clip ${name}`, () =>
        played.some(({ clip, player }) => clip.includes(name) && screen.isPictureShown(player)),
      )
      played.length = 0
    },
    /** Since a clip was last watched. */
    hasPlayedAnew: () => played.length > 0,
    /** That the analytics service has heard of. */
    countVisits: () => visits,
    stop: clock.stop,
  }
}

/** Android's definitions share what they say of their views with helpers, iOS has it in one place. */
const readViews = () =>
  Object.fromEntries(
    Object.entries<ExpoModules[string]>(readExpoModules('ios')).map(([name, { views }]) => [name, views]),
  )

/** What the extension on the lock screen finds beside the app's own text. */
const readWidgetNames = () =>
  new Set(
    listFiles(join(__dirname, '../../node_modules/@expo/ui/src/swift-ui'), /\.tsx?$/).flatMap((file) =>
      [...readFileSync(file, 'utf8').matchAll(/^export (?:function|const) (\w+)/gm)].map(([, name]) => name),
    ),
  )

export type Phone = ReturnType<typeof startPhone>
