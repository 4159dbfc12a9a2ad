import { randomUUID } from 'node:crypto'
import { join } from 'node:path'
import type { ExpoConfig } from 'expo/config'
import { androidFonts } from '../../../config/withAndroidFonts'
import { createClock } from './clock'
import type { Device } from './device'
import { createMemory, type PhoneMemory } from './memory'
import { readNativeInterfaces } from './nativeInterfaces'
import type { Platform } from './nativeInterfaces/reactModules'
import { createNetwork } from './network'
import { createRealm } from './realm'

/** Timeout in the phone's simulated time, which passes much faster than real time. */
const TIMEOUT_MS = 60_000
const versionOf = (name: string): string => require(`${name}/package.json`).version

/** The built app and its configuration. */
export interface App {
  platform: Platform
  bundle: string
  config: ExpoConfig
  /** Sets the service's clock, so that it shows the phone's simulated time. */
  setServiceClock: (offsetMs: number) => Promise<void>
}

export interface Launch {
  /** The data that an earlier launch has stored. By default, the app was just installed. */
  memory?: PhoneMemory
  /** True if the phone was restarted but not unlocked yet. A push can launch the app even then. */
  isLocked?: boolean
  /** True if a silent push launches the app. */
  isLaunchedInBackground?: boolean
  language?: string
  /** The link or push that opens the app. By default, the viewer taps its icon. */
  opening?: { link: string; isPush?: boolean }
  /** True if the JavaScript thread never becomes idle. */
  isBusy?: boolean
  /** The phone's date, as in `Date.now()`. */
  date?: number
}

/** Launches the app: runs its bundle in a new JavaScript realm, where stand-ins replace all native code. */
export function startPhone({ platform, bundle, config, setServiceClock }: App, launch: Launch = {}) {
  const { memory = createMemory(), isLocked = false, date = Date.now(), language = 'en', ...others } = launch
  const realm = createRealm()
  const uiThread = createRealm()
  const failures = new Set<string>()
  const startedClips: { clip: string; player: number }[] = []
  const liveActivities: string[] = []

  let serviceOffsetMs = 0
  const network = createNetwork(
    () => clock.now(),
    async () => {
      const offsetMs = getDate() - Date.now()
      if (Math.abs(offsetMs - serviceOffsetMs) < 1000) return
      serviceOffsetMs = offsetMs
      await setServiceClock(offsetMs)
    },
  )
  const clock = createClock(network.waitForResponses)
  const getDate = () => Math.floor(date + clock.now())

  const fail = (error: unknown) => void failures.add(String(error).slice(0, 2000))
  function guard<Result>(run: () => Result) {
    try {
      return run()
    } catch (error) {
      fail((error as Error).stack ?? error)
      return undefined
    }
  }

  const [major, minor, patch] = versionOf('react-native').split('.').map(Number)
  const installNativeSide = realm.load(join(__dirname, '../standIns/index.js')) as (host: object) => Device
  // React Native's engine has these functions built in, but a new realm doesn't.
  Object.assign(realm.global, { TextEncoder, atob, btoa })
  realm.run(`(now) => {
    globalThis.Date = class Date extends globalThis.Date {
      constructor(...values) { super(...(values.length > 0 ? values : [now()])) }
      static now() { return now() }
    }
  }`)(getDate)
  const nativeSide = installNativeSide({
    isIos: platform === 'ios',
    isLocked,
    isLaunchedInBackground: isLocked,
    language,
    memory,
    ...others,
    config,
    fonts: new Set(Object.keys(androidFonts)),
    window: { width: 390, height: 844, scale: 3, fontScale: 1 },
    insets: { top: 47, right: 0, bottom: 34, left: 0 },
    versions: {
      reactNative: { major, minor, patch },
      worklets: versionOf('react-native-worklets'),
      reanimated: versionOf('react-native-reanimated'),
    },
    interfaces: readNativeInterfaces(platform),
    ui: {
      ...uiThread,
      makeObject: uiThread.run('() => ({})'),
      makeArray: uiThread.run('Array.of'),
    },
    now: clock.now,
    randomUUID,
    fail,
    startedClips,
    liveActivities,
    startTimer: (run: () => void, ms?: number, repeats?: boolean) =>
      clock.startTimer(() => void guard(run), ms, repeats),
    stopTimer: clock.stopTimer,
    fetch: network.fetch,
  })
  /** If the app throws an error while it handles an event, `guard` records the error instead of throwing it here. */
  const device = Object.fromEntries(
    Object.entries(nativeSide).map(([name, member]) => [
      name,
      typeof member === 'function' ? (...values: unknown[]) => guard(() => member(...values)) : member,
    ]),
  ) as unknown as Device
  guard(() => {
    realm.runFile(bundle)
    device.launchApp()
  })

  /** Lets simulated time pass until the condition is true. Throws an error after a timeout, or if the app fails. */
  async function waitUntil(what: string, condition: () => boolean) {
    const end = clock.now() + TIMEOUT_MS
    while (true) {
      const isDone = guard(condition)
      if (!isDone && clock.now() > end)
        fail(`Timeout while waiting for ${what}. Texts: ${device.getTexts().join(' | ')}`)
      if (failures.size > 0) throw new Error([...failures].join('\n'))
      if (isDone) return
      await clock.advance(50)
    }
  }

  return {
    ...device,
    /** The functions of `device` return false if a view doesn't exist yet. The functions below wait for the view. */
    device,
    memory,
    failures,
    exchanges: network.exchanges,
    now: clock.now,
    getDate,
    wait: clock.advance,
    waitUntil,
    stop: clock.stop,

    /** Taps the view with this text, label or test id as soon as it exists. */
    async tap(label: string) {
      await clock.advance(500) // a viewer's reaction time
      await waitUntil(`"${label}"`, () => device.press(label, 20))
    },
    longPress: (label: string, ms: number) => waitUntil(`"${label}"`, () => device.press(label, ms)),
    type: (label: string, text: string) => waitUntil(`the field "${label}"`, () => device.type(label, text)),
    swipe: (direction?: 1 | -1) => waitUntil('a pager', () => device.swipe(direction)),
    slide: (label: string, from: number, to = from) =>
      waitUntil(`"${label}"`, () => device.slide(label, from, to)),
    tapNotification: () => waitUntil('a notification', device.tapNotification),

    /** Waits for a text that begins with `start`. */
    waitForText: (start: string | RegExp) =>
      waitUntil(`"${start}"`, () => device.getTexts().some((text) => text.search(start) === 0)),
    /** Waits until `text` exists exactly `count` times, even behind other screens. */
    async waitForCount(text: string, count: number) {
      await clock.advance(500) // the screen may still be changing
      const isShown = () => device.getTexts().filter((each) => each === text).length === count
      await waitUntil(`${count} × "${text}"`, isShown)
    },
    waitForView: (name: string) => waitUntil(`the native view ${name}`, () => device.hasView(name)),
    /** Waits until a clip has started and is visible. Ignores clips that started before the previous `waitForClip`. */
    async waitForClip(name: string) {
      await waitUntil(`the clip ${name}`, () =>
        startedClips.some(({ clip, player }) => clip.includes(name) && device.isClipVisible(player)),
      )
      startedClips.length = 0
    },
    /** True if a clip has started since the last `waitForClip`. */
    hasStartedClip: () => startedClips.length > 0,
    waitForLiveActivity: (text: string) =>
      waitUntil(`"${text}" on the lock screen`, () => liveActivities.some((all) => all.includes(text))),
    /** Adds an in-app message of the CRM. The app requests and shows it when the viewer returns to the app. */
    sendCrmMessage: (html: string) =>
      void network.crmMessages.push({ messageId: `${network.crmMessages.length}`, content: { html } }),
  }
}

export type Phone = ReturnType<typeof startPhone>
