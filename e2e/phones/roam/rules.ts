// Rules that the app must follow, whatever a viewer does. A check throws a `Fault` if the app breaks its rule.
import { checkPurchases } from './coinRules'
import { buyLabel, Fault, nameClip, type Viewer } from './viewer'

const CLIP_MS = 60_000
const LINK_TIMEOUT_MS = 10_000
const error = 'Something went wrong'

/** Checks the rules that always apply. `isSettled` adds rules that the app may break for a moment after a step. */
export function check(viewer: Viewer, isSettled: boolean) {
  const { phone, whereabouts } = viewer
  const [failure] = phone.failures
  if (failure) throw new Fault(`error: ${failure}`)
  const playing = viewer.getPlaying()
  const names = playing.map(({ clip }) => nameClip(clip))
  const [clip] = playing
  if (playing.length > 1) throw new Fault(`two clips play: ${names}`)
  if (clip && isSettled && whereabouts === 'locked') throw new Fault(`${names} plays on a locked phone`)
  if (clip && isSettled && whereabouts === 'inApp' && !clip.isVisible)
    throw new Fault(`${names} plays behind another screen`)
  if (names[0]) checkOrder(viewer, names[0])
  checkPurchases(viewer)
  checkRequestRate(viewer)
  viewer.checkedExchanges = phone.exchanges.length
}

/** Checks that episodes follow each other in order, unless the viewer navigates. Each clip lasts a minute. */
function checkOrder(viewer: Viewer, clip: string) {
  const { lastClip, hasNavigated, phone } = viewer
  const [series, episode] = clip.split('/')
  const [lastSeries, lastEpisode] = lastClip.split('/')
  const numberOf = (name = '') => Number(/\d+/.exec(name)?.[0] ?? 0)
  const step = numberOf(episode) - numberOf(lastEpisode)
  const elapsedMs = phone.now() - viewer.lastClipAt
  const largestStep = 1 + Math.floor(elapsedMs / CLIP_MS)
  if (!hasNavigated && series === lastSeries && (step < 0 || step > largestStep))
    throw new Fault(`${lastClip} is followed by ${clip} after ${Math.round(elapsedMs / 1000)} s`)
  viewer.lastClip = clip
  viewer.lastClipAt = phone.now()
  // A link that was opened a moment ago, or delayed by the connection, may still open another episode.
  viewer.hasNavigated =
    phone.now() - Math.max(viewer.openedLinkAt, viewer.connectionChangedAt) < LINK_TIMEOUT_MS
}

function checkRequestRate({ phone, checkedExchanges }: Viewer) {
  // Ignore requests for feature flags. They pile up on a stalled connection, but a real phone would cancel them.
  const recent = phone.exchanges.slice(checkedExchanges).filter(({ url }) => !url.includes('/api/frontend'))
  const elapsedMs = phone.now() - (recent[0]?.at ?? 0)
  if (recent.length <= 60 + elapsedMs / 250) return
  const counts = new Map<string, number>()
  for (const { url } of recent) {
    const { pathname } = new URL(url)
    counts.set(pathname, (counts.get(pathname) ?? 0) + 1)
  }
  const mostFrequent = [...counts].sort(([, a], [, b]) => b - a).slice(0, 3)
  throw new Fault(
    `${recent.length} requests in ${Math.round(elapsedMs)} ms: ${mostFrequent.map(([path, count]) => `${count} × ${path}`).join(', ')}`,
  )
}

/** Waits until the app has settled, then checks that it shows and plays what it should. */
export async function checkAfterRest(viewer: Viewer) {
  const { phone } = viewer
  await phone.wait(9000)
  check(viewer, true)
  if (!viewer.isInApp() || !viewer.hasBeenConnectedFor(8000) || phone.alerts.length > 0) return

  const isEmpty = () => viewer.getPlaying().length === 0 && !viewer.has(/./)
  if (isEmpty()) {
    await phone.wait(10_000)
    if (isEmpty()) throw new Fault('the screen stays empty')
  }
  // A locked episode keeps showing this error if its countdown couldn't be started, so ignore it there.
  const hasFailed = () => viewer.has(error) && !viewer.has(buyLabel)
  if (hasFailed()) {
    // Clips retry automatically. Other screens and the sign-in form only retry when the viewer taps their button.
    await viewer.press(/^(Try again|Next)$/)
    await phone.wait(31_000)
    if (hasFailed()) throw new Fault(`"${error}" stays although the connection is good`)
  }
  await checkPlaying(viewer)
}

async function checkPlaying(viewer: Viewer) {
  const isFeed = viewer.has('Watch Now')
  if (!viewer.isInPlayer() && !isFeed) return
  const isPlaying = () => viewer.getPlaying().length > 0
  const isAtGate = () => viewer.has(buyLabel)
  if (viewer.shouldPlay === true && !isPlaying() && !isAtGate()) throw new Fault('the clip should play')
  if (viewer.shouldPlay === false && isPlaying()) throw new Fault('a paused clip plays')

  if (isPlaying() || isAtGate() || viewer.has('Dismiss')) return
  const hasPressed =
    (!isFeed && (await viewer.press('player-toggle'))) || (await viewer.press('video-tap-area'))
  if (!hasPressed) return
  await viewer.phone.wait(3000)
  if (!isPlaying() && !isAtGate() && viewer.isInPlayer()) throw new Fault('"Play" has no effect')
  viewer.shouldPlay = undefined
}

/** Checks that a series resumes where the viewer left it, or later if it continued in picture-in-picture. */
export function checkResume(viewer: Viewer, left: NonNullable<Viewer['left']>, awayMs: number) {
  const [playing] = viewer.getPlaying()
  if (!playing) return
  const endMs = CLIP_MS * 0.9
  const mayHaveEnded = left.positionMs + awayMs > endMs
  const isResumed = nameClip(playing.clip) === left.clip && playing.positionMs > left.positionMs - 1500
  if (!isResumed && !mayHaveEnded)
    throw new Fault(
      `${left.clip} was left at ${Math.round(left.positionMs)} ms, but ${nameClip(playing.clip)} starts at ${Math.round(playing.positionMs)} ms`,
    )
}

/** Checks that the app has reported where the viewer left a series, so that they can resume it on another device. */
export async function checkReportedProgress({ phone }: Viewer, left: NonNullable<Viewer['left']>) {
  await phone.wait(3000)
  const { body = {} } =
    phone.exchanges.findLast(({ url }) => /\/progress\/(position\/)?update/.test(url)) ?? {}
  const { currentEpisodeNumber, currentPosition, isCompleted } = body
  const episode = Number(/episode-(\d+)/.exec(left.clip)?.[1] ?? 0)
  const isReported =
    currentEpisodeNumber === episode && Math.abs(Number(currentPosition) - left.positionMs) < 1500
  if (!isReported && !isCompleted)
    throw new Fault(
      `${left.clip} was left at ${Math.round(left.positionMs)} ms, but the service knows of episode ${currentEpisodeNumber} at ${currentPosition} ms`,
    )
}
