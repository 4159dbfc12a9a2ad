/*
 * Describes what a simulated viewer can do, as weighted entries with a condition and a `run`
 * function. `session.ts` runs an entry only while it is possible, and passes the number that
 * settles its details. A step acts on `viewer.phone` and records on the shared `viewer` what the
 * app should do next, which the rules then compare with what it does. In `shouldPlay`, `true` and
 * `false` are enforced, while `undefined` accepts either outcome. Helpers therefore read the state
 * before they act, and only set a definite value if the outcome is certain.
 */
import { checkAfterRest, checkResume } from './rules'
import { buyLabel, nameClip, type Viewer } from './viewer'

const HOUR_MS = 3_600_000
const series = [
  'moonbound',
  'the_wrong_groom',
  'vows_for_my_enemy',
  'boyfriend_by_contract',
  'collateral_heart',
]
/**
 * Anchored at both ends, so that a longer label that merely contains a title isn't taken for a
 * cover.
 */
const covers =
  /^(Moonbound|The Wrong Groom|Vows for My Enemy|Boyfriend by Contract|Fake Dating|Bride of the Winter King|Collateral Heart)$/

export interface Action {
  /** How often the action is chosen, compared with the others. */
  weight: number
  /**
   * Without a platform, the action exists on both.
   */
  platform?: 'android' | 'ios'
  /** Default: the action is possible while the viewer is in the app. */
  isPossible?: (viewer: Viewer) => boolean
  /** `choice` is a random number from 0 to 1, with which an action picks an episode, a position or a duration. */
  run: (viewer: Viewer, choice: number) => unknown
}

const always = () => true
const isAway = ({ whereabouts }: Viewer) => whereabouts !== 'inApp'
/**
 * Returns undefined for an empty list, and also if `choice` is exactly 1, which the rounding in
 * `main.ts` can produce.
 */
const pick = <Item>(items: readonly Item[], choice: number) => items[Math.floor(choice * items.length)]

/**
 * One number picks both the series and the episode: 0.5 gives series 2, `vows_for_my_enemy`, and
 * episode 500 % 8 = 4. Remainders 6 and 7 leave the episode out of the link.
 */
function openLink(viewer: Viewer, choice: number) {
  const episode = Math.floor(choice * 1000) % 8
  const query = episode > 5 ? '' : `&episodeNumber=${episode}`
  viewer.phone.openLink(`https://www.morvelatv.example/?slug=${pick(series, choice)}_qnv${query}`)
  // Starts the periods in which a pause isn't certain and `checkOrder` tolerates a jump to another
  // episode.
  viewer.openedLinkAt = viewer.phone.now()
  viewer.navigate(true)
}

/** False while a link may still open a clip, which then plays even if the viewer has just tapped "Pause". */
const isPausedForSure = ({ phone, openedLinkAt, connectionChangedAt }: Viewer) =>
  phone.now() - openedLinkAt > 5000 && connectionChangedAt < openedLinkAt + 5000

async function togglePlaying(viewer: Viewer, button: string) {
  // Both values must be read before the press, which changes them.
  const wasPlaying = viewer.getPlaying().length > 0
  const status = viewer.phone.getPlayers().find(({ isVisible }) => isVisible)?.status
  if (!(await viewer.press(button))) return
  // If the button couldn't be pressed, the old expectation stays. A pause is only enforced if no
  // link can undo it, and playback only if the visible player was ready before the press.
  if (wasPlaying) viewer.shouldPlay = isPausedForSure(viewer) ? false : undefined
  else viewer.shouldPlay = status === 'readyToPlay' ? true : undefined
}

/** Presses a button of the player. If the controls are hidden, first taps the clip, which also pauses it. */
async function pressControl(viewer: Viewer, name: string) {
  if (!viewer.findTouchable(name)) {
    // Goes through `togglePlaying` instead of a plain press, so that `shouldPlay` takes account of
    // the pause that this tap causes.
    await togglePlaying(viewer, 'video-tap-area')
    await viewer.phone.wait(300)
  }
  return viewer.press(name)
}

function swipe(viewer: Viewer, direction: 1 | -1) {
  if (viewer.phone.device.swipe(direction)) viewer.navigate(true)
}

async function leave(viewer: Viewer, whereabouts: 'away' | 'locked') {
  // Read before the phone is locked or the app is left, because either can stop the clip. If no
  // clip plays, `left` becomes undefined, which rules out `relaunch` and the check of the reported
  // progress.
  const [clip] = viewer.isOnClip() ? viewer.getPlaying() : []
  viewer.left = clip && { clip: nameClip(clip.clip), positionMs: clip.positionMs }
  if (whereabouts === 'locked') viewer.phone.lock()
  else viewer.phone.leaveApp()
  viewer.whereabouts = whereabouts
  // `relaunch` measures the absence from here, and `interrupt` its first 2 s.
  viewer.leftAt = viewer.phone.now()
  await viewer.phone.wait(400) // nobody returns faster
}

function returnToApp(viewer: Viewer) {
  viewer.phone.returnToApp()
  viewer.whereabouts = 'inApp'
}

function interrupt(viewer: Viewer, event: () => void) {
  // Leaving the app also pauses the clip. In the first 2 s, the app can't distinguish an interruption from that pause.
  const isNoticed = viewer.isInApp() || viewer.phone.now() - viewer.leftAt > 2000
  // A noticed interruption of a playing clip must pause it. Otherwise `&&=` only weakens an
  // expected `true` to undefined, and an expected pause remains enforced.
  if (viewer.getPlaying().length > 0 && isNoticed)
    viewer.shouldPlay = isPausedForSure(viewer) ? false : undefined
  else viewer.shouldPlay &&= undefined
  // Comes last, because the expectation depends on what played before the event.
  event()
}

/** Simulates that the system ends the app, and that the viewer opens it again and returns to their series. */
async function relaunch(viewer: Viewer) {
  // Taken out first, because `viewer.phone` is replaced and `viewer.left` is cleared below.
  const { phone, left } = viewer
  await phone.wait(1500)
  // Must be computed before the reset below, while `leftAt` and the clock still belong to the same
  // phone.
  const awayMs = phone.now() - viewer.leftAt
  phone.stop()
  // The new phone receives the old memory and date, so the app finds what it had stored before it
  // ended.
  viewer.phone = viewer.launch({ memory: phone.memory, date: phone.getDate() })
  // These times and the number of checked exchanges refer to the old phone, and would mislead the
  // rules if they were kept.
  Object.assign(viewer, {
    whereabouts: 'inApp',
    connection: 'good',
    connectionChangedAt: 0,
    leftAt: 0,
    lastClipAt: 0,
    openedLinkAt: Number.NEGATIVE_INFINITY,
    checkedExchanges: 0,
    left: undefined,
  })
  // Keeps earlier taps valid on the new phone: `checkPurchases` only accepts a tap that isn't
  // later than the purchase.
  for (const tap of viewer.purchaseTaps) tap.at = 0
  await viewer.phone.waitForText('Home')
  await viewer.phone.wait(1000)
  // Names no episode, so the app itself has to find the episode and position at which to resume.
  viewer.phone.openLink(`https://www.morvelatv.example/?slug=${left?.clip.split('/')[0]}_qnv`)
  await viewer.phone.wait(4000)
  viewer.navigate()
  // The time away matters because a clip may have played on. Left at 30 s and away for 25 s, it
  // could have reached 55 s, past the limit of 54 s, so another episode is accepted.
  if (left) checkResume(viewer, left, awayMs)
}

/** All actions. Their names appear in the steps that `npm run phones -- roam` prints and replays. */
export const actions: Record<string, Action> = {
  openLink: { weight: 3, run: openLink },
  tapClip: { weight: 4, run: (viewer) => togglePlaying(viewer, 'video-tap-area') },
  doubleTapClip: {
    weight: 2,
    async run(viewer) {
      await viewer.press('video-tap-area')
      await viewer.phone.wait(80)
      await viewer.press('video-tap-area')
      // Which state two quick taps end in isn't predicted, so neither is enforced.
      viewer.shouldPlay = undefined
    },
  },
  togglePlaying: { weight: 4, run: (viewer) => togglePlaying(viewer, 'player-toggle') },
  seek: {
    weight: 4,
    isPossible: (viewer) => viewer.isOnClip(),
    run(viewer, choice) {
      // Below 0.5, the slide starts and ends at the same point, as a tap does: 0.3 gives 3.9 % 1 =
      // 0.9. From 0.5, it is a drag: 0.6 leads from 0.6 to 0.8. Above 0.8, it goes to the very
      // end.
      const to = choice > 0.8 ? 1 : (choice * 13) % 1
      viewer.phone.device.slide('seek-slider', choice < 0.5 ? to : choice, to)
      // After a seek, the next episode may begin before a minute has passed, which `checkOrder`
      // would otherwise report.
      viewer.hasNavigated = true
    },
  },
  swipeToNext: { weight: 9, run: (viewer) => swipe(viewer, 1) },
  swipeToPrevious: { weight: 3, run: (viewer) => swipe(viewer, -1) },
  openEpisodes: {
    weight: 3,
    isPossible: (viewer) => viewer.isOnClip(),
    run: (viewer) => pressControl(viewer, 'player-episodes-list'),
  },
  pickEpisode: {
    weight: 6,
    isPossible: (viewer) =>
      viewer.isInApp() && viewer.has(/^Episode \d+(, Locked)?$|^Trailer$/i) && viewer.has('Dismiss'),
    async run(viewer, choice) {
      if (viewer.has('touch-shield')) return
      // Unlike the condition above, this also accepts labels that continue after the number.
      const cells = viewer.phone
        .getElements()
        .filter(({ label }) => /^(Episode \d+|Trailer)/i.test(label ?? ''))
      if (await viewer.touch(pick(cells, choice))) viewer.navigate()
    },
  },
  goBack: {
    weight: 2,
    async run(viewer) {
      if (viewer.isOnClip()) await pressControl(viewer, 'player-back')
      else await viewer.press('Back')
      viewer.navigate()
    },
  },
  dismiss: {
    weight: 3,
    async run(viewer) {
      if (await viewer.press(/^(Dismiss|Close|Not now|Maybe later)$/i)) viewer.navigate()
    },
  },
  pressBackButton: {
    weight: 2,
    platform: 'android',
    // On the first screen, the back button would close the app.
    isPossible: (viewer) => viewer.isInPlayer() || (viewer.isInApp() && viewer.has('Dismiss')),
    run(viewer) {
      viewer.phone.pressBack()
      viewer.navigate()
    },
  },
  changeMode: {
    weight: 2,
    isPossible: (viewer) => viewer.isOnClip(),
    run: (viewer) => pressControl(viewer, 'player-mode'),
  },
  openTab: {
    weight: 4,
    async run(viewer, choice) {
      const name = pick(['Home', 'For You', 'For You', 'Search', 'Rewards', 'More'], choice) ?? ''
      // "Watch Now" shows that the feed is already open. Tapping its tab again then doesn't count
      // as navigation.
      const wasOpen = name === 'For You' && viewer.has('Watch Now')
      if ((await viewer.press(name)) && !wasOpen) viewer.navigate(name === 'For You' ? true : undefined)
    },
  },
  tapCover: {
    weight: 3,
    isPossible: (viewer) => viewer.isInApp() && viewer.getPlaying().length === 0,
    async run(viewer, choice) {
      if (viewer.has('touch-shield')) return
      const found = viewer.phone.getElements().filter(({ label }) => covers.test(label ?? ''))
      if (await viewer.touch(pick(found, choice))) viewer.navigate()
    },
  },
  play: {
    weight: 4,
    isPossible: (viewer) => viewer.isInApp() && !viewer.isInPlayer(),
    async run(viewer) {
      if (await viewer.press(/^(Play|Watch Now)$/i)) viewer.navigate()
    },
  },
  buyEpisode: {
    weight: 9,
    isPossible: (viewer) => viewer.isInApp() && viewer.has(buyLabel),
    async run(viewer) {
      // Read before the press, which may remove the switch. Without a switch, the value is
      // undefined and `checkPurchases` skips the comparison.
      const isAutomatic = viewer.phone
        .getElements()
        .find(({ isChecked }) => isChecked !== undefined)?.isChecked
      if (!(await viewer.press(buyLabel))) return
      viewer.purchaseTaps.push({ at: viewer.phone.now(), isAutomatic })
      // The purchase may fail, for example for lack of coins, so playback can't be expected.
      viewer.shouldPlay = undefined
    },
  },
  toggleAutomaticUnlock: {
    weight: 3,
    isPossible: (viewer) => viewer.isInApp() && viewer.has(buyLabel),
    async run(viewer) {
      if (viewer.has('touch-shield')) return
      // Compares with undefined, because a switch that is off has `isChecked` false and must be
      // found too.
      await viewer.touch(viewer.phone.getElements().find(({ isChecked }) => isChecked !== undefined))
    },
  },
  askForNotification: { weight: 1, run: (viewer) => viewer.press('Notify me') },
  waitForCountdown: {
    weight: 3,
    isPossible: (viewer) => viewer.has(buyLabel),
    async run(viewer) {
      // Three hours and a margin of 5 s, 10,805,000 ms in all.
      await viewer.phone.wait(3 * HOUR_MS + 5000)
      viewer.navigate()
    },
  },
  receiveCoins: {
    weight: 2,
    isPossible: always,
    async run(viewer, choice) {
      const userId = viewer.findUserId()
      if (!userId) return
      const coins = choice < 0.5 ? 35 : 400
      await viewer.service.grant(userId, { coins })
      // An undefined balance is unknown and must stay so: adding to it would give NaN, and
      // `checkBalance` would report a fault.
      if (viewer.coins !== undefined) viewer.coins += coins
    },
  },
  lock: { weight: 3, run: (viewer) => leave(viewer, 'locked') },
  leaveApp: { weight: 3, run: (viewer) => leave(viewer, 'away') },
  returnToApp: { weight: 18, isPossible: isAway, run: returnToApp },
  returnByLink: {
    weight: 3,
    isPossible: isAway,
    run(viewer, choice) {
      // The link is opened while the viewer is still away, so it is already pending when the app
      // returns.
      openLink(viewer, choice)
      returnToApp(viewer)
    },
  },
  relaunch: {
    weight: 4,
    // Needs `left`, since the step reopens that series and compares its position.
    isPossible: (viewer) => isAway(viewer) && viewer.left !== undefined && viewer.isConnected(),
    run: relaunch,
  },
  closePictureInPicture: {
    weight: 3,
    isPossible: ({ whereabouts, phone }) => whereabouts === 'away' && phone.getPlayingClips().length > 0,
    run: ({ phone }) => phone.closePictureInPicture(),
  },
  turnScreenOff: {
    weight: 3,
    isPossible: ({ whereabouts }) => whereabouts === 'away',
    run(viewer) {
      viewer.phone.turnScreenOff()
      // From now on, a clip that still plays breaks the rule for locked phones. `leftAt` stays,
      // because the absence began earlier.
      viewer.whereabouts = 'locked'
    },
  },
  openControlCenter: {
    weight: 2,
    platform: 'ios',
    async run(viewer, choice) {
      viewer.phone.openControlCenter()
      await viewer.phone.wait(choice * 3000)
      // With 0.8, the interruption comes after 2.4 s, and the control center closes 0.8 s later.
      if (choice > 0.7) {
        viewer.phone.interruptAudio()
        viewer.shouldPlay = undefined
      }
      await viewer.phone.wait(choice * 1000)
      viewer.phone.closeControlCenter()
    },
  },
  interruptAudio: {
    weight: 2,
    isPossible: always,
    // The function is passed without its object, so it can't rely on `this`.
    run: (viewer) => interrupt(viewer, viewer.phone.interruptAudio),
  },
  disconnectHeadphones: {
    weight: 2,
    isPossible: always,
    run: (viewer) => interrupt(viewer, viewer.phone.disconnectHeadphones),
  },
  pressHeadphoneButton: {
    weight: 2,
    platform: 'android',
    isPossible: always,
    run(viewer) {
      viewer.phone.pressHeadphoneButton()
      viewer.navigate()
    },
  },
  signUp: {
    weight: 2,
    isPossible: (viewer) => viewer.isInApp() && !viewer.hasAccount(),
    async run(viewer) {
      const { phone } = viewer
      phone.openLink('morvelatv://sign-in')
      await phone.wait(2500)
      await viewer.press('Continue with Email')
      await phone.wait(1000)
      // The clock makes the address differ from that of an earlier sign-up on the same phone.
      phone.device.type('Email', `anna${Math.round(phone.now())}@example.com`)
      phone.device.type('Password', 'correct horse')
      await phone.wait(300)
      if (await viewer.press('Next')) viewer.accountId = viewer.findUserId()
      await phone.wait(1500)
      viewer.navigate()
    },
  },
  signOut: {
    weight: 2,
    async run(viewer, choice) {
      await viewer.press('More')
      await viewer.phone.wait(1500)
      await viewer.press('Sign Out')
      await viewer.phone.wait(800)
      const [alert] = viewer.phone.alerts
      if (!alert?.buttons.includes('Yes')) return
      alert.press(alert.buttons.indexOf('Yes'))
      // Signing out changes the user id, so the expected balance no longer applies and
      // `checkBalance` skips it.
      viewer.coins = undefined
      await viewer.phone.wait(choice * 3000)
      viewer.navigate()
    },
  },
  slowConnection: {
    weight: 3,
    isPossible: ({ connection }) => connection === 'good',
    run: (viewer) => viewer.setConnection('slow'),
  },
  stallConnection: {
    weight: 2,
    isPossible: (viewer) => viewer.isConnected(),
    run: (viewer) => viewer.setConnection('stalled'),
  },
  loseConnection: {
    weight: 2,
    isPossible: (viewer) => viewer.isConnected(),
    run: (viewer) => viewer.setConnection('offline'),
  },
  restoreConnection: {
    weight: 14,
    isPossible: (viewer) => !viewer.isConnected(),
    run: (viewer) => viewer.setConnection('good'),
  },
  speedUpConnection: {
    weight: 1,
    isPossible: ({ connection }) => connection === 'slow',
    run: (viewer) => viewer.setConnection('good'),
  },
  rest: { weight: 6, isPossible: always, run: checkAfterRest },
}
