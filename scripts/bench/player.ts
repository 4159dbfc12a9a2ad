// Measures how long it takes until a clip plays: after a tap on "Play", and after a swipe. For comparison, a minimal
// page without the app plays the same clips.
import { type Browser, chromium, type Page } from '@playwright/test'
import { createFinger } from '../../e2e/helpers/finger'
import { type LocalService, startLocalService } from '../../e2e/helpers/localService'
import type { SeriesPlaylist } from '../../src/contract/records/playlist'

/**
 * Each path gets this many rounds of swipes, so 4 × 10 swipes, while "Play" is measured twice as
 * often, 8 times.
 */
const ROUNDS = 4
const SWIPES_PER_ROUND = 10
const MEMORY_TEST_SWIPES = 100

const sleep = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))
/**
 * Sorts a copy, so the caller's array keeps its order. With 8 values, a share of 0.5 picks index
 * floor(3.5) = 3 and 0.95 picks index floor(6.65) = 6. An empty array leads to index -1 and so to
 * NaN.
 */
const percentile = (values: number[], share: number) =>
  [...values].sort((a, b) => a - b)[Math.floor((values.length - 1) * share)] ?? Number.NaN

function report(name: string, appTimes: number[], minimalTimes: number[]) {
  const show = (values: number[]) =>
    `median ${Math.round(percentile(values, 0.5))} ms, 95 % under ${Math.round(percentile(values, 0.95))} ms`
  // A ratio above 1 means that the app's median is slower than that of the minimal page.
  const ratio = percentile(appTimes, 0.5) / percentile(minimalTimes, 0.5)
  console.log(`${name}: ${show(appTimes)}; minimal page: ${show(minimalTimes)}; ratio ${ratio.toFixed(2)}`)
}

/**
 * These members exist in the browser's page, not in Node, so only callbacks passed to `evaluate`
 * and the minimal page's script can use them. `playOneAfterAnother` exists on the minimal page
 * only.
 */
declare global {
  interface Window {
    tappedAt: number
    /** Resolves with the milliseconds from `since` until the video shows its next frame. */
    measureNextFrame: (video: HTMLVideoElement, since: number) => Promise<number>
    swipeTimes: number[]
    playOneAfterAnother: (clips: string[]) => Promise<number[]>
  }
}

/** Adds the functions that measure times. Playwright runs this in each page. */
function installMeasurements() {
  // Listens in the capture phase, so the time is taken before the handlers of the tapped element
  // run. Each tap overwrites the last one, so preparatory taps don't disturb the measurement.
  addEventListener('pointerdown', () => (window.tappedAt = performance.now()), true)
  window.measureNextFrame = (video, since) =>
    new Promise((resolve) => {
      // Remembers the position at the time of the call, so that a frame which is already on screen
      // doesn't count as the next one.
      const { currentTime } = video
      const checkFrame: VideoFrameRequestCallback = (_, frame) => {
        // `mediaTime` is in seconds, and the margin of 0.001 absorbs rounding.
        // `expectedDisplayTime` uses the same clock as `performance.now()`, so subtracting `since`
        // gives milliseconds. A callback fires for one frame only and has to be requested again
        // until the position has moved on.
        if (frame.mediaTime > currentTime + 0.001) resolve(frame.expectedDisplayTime - since)
        else video.requestVideoFrameCallback(checkFrame)
      }
      video.requestVideoFrameCallback(checkFrame)
    })
}

/** A page that plays the same clips without the app, for comparison. */
const minimalPage = `<!doctype html><body style="margin:0;background:#000"><button style="font-size:40px">Play</button><script>
  const style = 'position:fixed;inset:0;width:100%;height:100%;object-fit:contain'
  const make = () => Object.assign(document.createElement('video'), { playsInline: true, preload: 'auto' })
  document.querySelector('button').onclick = () => {
    const video = make()
    video.style = style
    document.body.append(video)
    video.src = new URLSearchParams(location.search).get('clip')
    video.play()
  }
  window.playOneAfterAnother = async (clips) => {
    const videos = [make(), make(), make()]
    for (const [index, video] of videos.entries()) {
      video.style = style + ';visibility:hidden'
      document.body.append(video)
      video.src = clips[index]
    }
    const times = []
    for (const [turn, clip] of clips.entries()) {
      const [before, video, next] = [2, 0, 1].map((step) => videos[(turn + step) % 3])
      while (video.readyState < 3) await new Promise((resolve) => setTimeout(resolve, 50))
      before.pause()
      before.style.visibility = 'hidden'
      video.style.visibility = 'visible'
      const start = performance.now()
      video.play()
      times.push(await measureNextFrame(video, start))
      if (turn > 1 && clips[turn + 1]) next.src = clips[turn + 1]
      await new Promise((resolve) => setTimeout(resolve, 1200))
    }
    return times
  }
</script>`

/**
 * Opens the address in a new context with empty storage and cache, so no measurement profits from
 * an earlier one. The scripts and the route must be registered before `goto`, because they only
 * affect later navigations. The caller has to close the context.
 */
async function openPage(browser: Browser, url: string) {
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
  })
  const page = await context.newPage()
  await page.addInitScript(() => localStorage.setItem('secure:didCompleteOnboarding', 'true'))
  // esbuild wraps named functions in calls of `__name`, which doesn't exist in the page.
  await page.addInitScript('globalThis.__name = (named) => named')
  await page.addInitScript(installMeasurements)
  // Answers the request in Playwright instead of the service, but under the service's address, so
  // the minimal page has the same origin as the app.
  await page.route('**/minimal?*', (route) => route.fulfill({ contentType: 'text/html', body: minimalPage }))
  await page.goto(url)
  return { context, page }
}

/**
 * A video stops being paused as soon as `play()` is called, which can be before it shows a frame.
 * The remaining wait happens in `measureNextFrame`, and the result counts from the last tap, not
 * from this call. It is NaN if the video has paused again in between.
 */
const measureFromTap = async (page: Page) => {
  await page.waitForFunction(() => [...document.querySelectorAll('video')].some((video) => !video.paused))
  return page.evaluate(() => {
    const playing = [...document.querySelectorAll('video')].find((video) => !video.paused)
    return playing ? window.measureNextFrame(playing, window.tappedAt) : Number.NaN
  })
}

/**
 * Measures one start in the app and one on the minimal page, each in its own context, so that
 * neither finds the clip in the other's cache.
 */
async function measurePlay(browser: Browser, url: string, clip: string) {
  const app = await openPage(browser, url)
  await app.page.getByRole('button', { name: 'Signed by the Billionaire' }).first().tap()
  // This wait comes before the tap on "Play", so it isn't part of the measured time.
  await sleep(1500)
  await app.page.getByRole('button', { name: 'Play', exact: true }).last().tap()
  const appTime = await measureFromTap(app.page)
  await app.context.close()

  // The clip's address contains `&episode=…`. Without the encoding, `URLSearchParams` would cut
  // the clip's address off at the `&`.
  const minimal = await openPage(browser, `${url}/minimal?clip=${encodeURIComponent(clip)}`)
  await minimal.page.getByRole('button').tap()
  const minimalTime = await measureFromTap(minimal.page)
  await minimal.context.close()
  return { appTime, minimalTime }
}

/** Stores the time from the end of each swipe until the new clip plays. */
function measureSwipesInPage() {
  window.swipeTimes = []
  // Assumes that the first clip is in view when this runs, so call it before the first swipe.
  let currentPage = 0
  const measure = ({ target }: Event) => {
    // Ignores scrolling of the document and of lists that contain no video.
    if (!(target instanceof HTMLElement) || !target.querySelector('video')) return
    const position = target.scrollTop / target.clientHeight
    const page = Math.round(position)
    // Waits until the list rests on a new page. With a height of 844, a `scrollTop` of 1266 gives
    // 1.5, which is still between pages; 1684 gives 1.995, which counts as page 2. Further scroll
    // events on that page are ignored, because `currentPage` is set right after.
    if (page === currentPage || Math.abs(position - page) > 0.01) return
    currentPage = page
    const now = performance.now()
    // Neighbouring clips can be in the document too, so this picks the one whose top edge is
    // within 100 pixels of the top of the screen.
    const isInView = (video: HTMLVideoElement) => Math.abs(video.getBoundingClientRect().top) < 100
    const visible = [...document.querySelectorAll('video')].find(isInView)
    // The time is added when the frame arrives, so a swipe after which no new frame appears leaves
    // no entry.
    if (visible) void window.measureNextFrame(visible, now).then((time) => window.swipeTimes.push(time))
  }
  // Scroll events of elements don't bubble, so the document only sees them in the capture phase.
  document.addEventListener('scroll', measure, true)
}

const player = '/playlist?slug=signed_by_the_billionaire_qnv&episodeNumber=1'
const feed = '/for-you'

/**
 * Opens a page with clips and returns it when the first clip has played, the sound has been
 * switched and the swipe measurement is installed. `measureSwipes` and `measureMemory` both start
 * from this state.
 */
async function openClips(browser: Browser, url: string) {
  const { context, page } = await openPage(browser, url)
  await page.waitForFunction(() =>
    [...document.querySelectorAll('video')].some((video) => video.currentTime > 0),
  )
  // At the first visit, a hint covers the feed for a few seconds.
  await page.getByTestId('swipe-up-hint').waitFor({ state: 'detached' })
  // Tap to turn the sound on, because most viewers watch with sound, and clips with sound take longer to start.
  const { swipe } = await createFinger(page)
  await page.touchscreen.tap(195, 400)
  await page.touchscreen.tap(195, 400)
  await page.evaluate(measureSwipesInPage)
  await sleep(1500)
  return { context, page, swipe }
}

/**
 * Swipes through the app's clips, then lets the minimal page play clips from the same list, and
 * returns both series of times.
 */
async function measureSwipes(browser: Browser, url: string, path: string, clips: string[]) {
  const { context, page, swipe } = await openClips(browser, url + path)
  for (let count = 0; count < SWIPES_PER_ROUND; count++) {
    await swipe(680, 180)
    // Gives the new clip time to start and report before the next swipe.
    await sleep(1800)
  }
  // The times live in the page, so they must be read before the context closes.
  const appTimes = await page.evaluate(() => window.swipeTimes)
  await context.close()

  const minimal = await openPage(browser, `${url}/minimal?`)
  // Browsers may refuse to play sound before the user has touched the page. This tap is far below
  // the "Play" button, so it unlocks playback without starting the button's own video.
  await minimal.page.touchscreen.tap(195, 700)
  // Plays 11 clips for 10 swipes. The first one corresponds to the clip that is open before any
  // swipe, so its time is dropped below.
  const minimalTimes = await minimal.page.evaluate(
    (all) => window.playOneAfterAnother(all),
    clips.slice(0, SWIPES_PER_ROUND + 1),
  )
  await minimal.context.close()
  return { appTimes, minimalTimes: minimalTimes.slice(1) }
}

async function measureMemory(browser: Browser, url: string) {
  const { context, page, swipe } = await openClips(browser, url + player)
  const session = await context.newCDPSession(page)
  const readMemory = async () => {
    // Collects garbage first, so the number shows only memory that is still in use. `usedSize` is
    // in bytes and covers the JavaScript heap, not the decoded video.
    await session.send('HeapProfiler.collectGarbage')
    return (await session.send('Runtime.getHeapUsage')).usedSize / 1e6
  }
  const frames = { dropped: 0, all: 0 }
  let earlyMemory = 0
  for (let count = 1; count <= MEMORY_TEST_SWIPES; count++) {
    // The first 50 swipes go forward and the other 50 go back, so the second half returns to clips
    // that were shown before.
    const isForward = count <= MEMORY_TEST_SWIPES / 2
    await swipe(isForward ? 680 : 180, isForward ? 180 : 680)
    await sleep(1500)
    // The counters belong to a single video element, so they are read after each swipe and added
    // up. If no video is playing, the swipe adds zeros.
    const quality = await page.evaluate(() => {
      const playing = [...document.querySelectorAll('video')].find((video) => !video.paused)
      const { droppedVideoFrames = 0, totalVideoFrames = 0 } = playing?.getVideoPlaybackQuality() ?? {}
      return { droppedVideoFrames, totalVideoFrames }
    })
    frames.dropped += quality.droppedVideoFrames
    frames.all += quality.totalVideoFrames
    // The first clips fill caches and load code, so growth is judged from the tenth swipe, not
    // from the start.
    if (count === 10) earlyMemory = await readMemory()
  }
  const dropped = (100 * frames.dropped) / frames.all
  console.log(`${MEMORY_TEST_SWIPES} swipes: ${dropped.toFixed(1)} % of ${frames.all} frames dropped`)
  console.log(
    `memory: ${earlyMemory.toFixed(1)} MB after 10 swipes, ${(await readMemory()).toFixed(1)} MB after all`,
  )
  await context.close()
}

/** Makes the service send a playlist in which all episodes are unlocked. Returns the addresses of its clips. */
async function unlockAllEpisodes(browser: Browser, service: LocalService) {
  const { context, page } = await openPage(browser, service.url)
  // Starts to wait before the navigation and without `await`, because the response could otherwise
  // arrive before anyone listens.
  const response = page.waitForResponse(/\/api\/.*\/playlist/)
  await page.goto(`${service.url}/playlist?slug=signed_by_the_billionaire_qnv`)
  const playlist: SeriesPlaylist = await (await response).json()
  await context.close()

  const open = playlist.playlistItems.filter(({ data }) => data.protectedStreamUrl && data.number > 0)
  // Locked episodes have no address, so they borrow one in turn: with 5 open episodes, the item at
  // index 7 takes `open[2]`. If none is open, the index is NaN and the item falls back to its own
  // data.
  for (const [index, { data }] of playlist.playlistItems.entries()) {
    const { protectedStreamUrl } = (open[index % open.length] ?? { data }).data
    // Give each episode an address of its own, so that no clip is already in the browser's cache.
    data.protectedStreamUrl = `${protectedStreamUrl}&episode=${data.number}`
  }
  await service.planResponse({ route: 'v4.series.seriesPlaylist', times: 1000, status: 200, body: playlist })
  // These are the same addresses as in the planned playlist, so the minimal page can load exactly
  // what the app loads.
  return playlist.playlistItems.map(({ data }) => data.protectedStreamUrl)
}

/** Makes the service send these clips for the feed. */
const fillFeed = (service: LocalService, clips: string[]) =>
  service.planResponse({
    route: 'v1.forYou.getForYouItemGroups',
    times: 1000,
    status: 200,
    body: clips.map((videoUrl, index) => ({ seriesId: index, title: '', items: [{ id: index, videoUrl }] })),
  })

async function main() {
  const service = await startLocalService()
  const browser = await chromium.launch({ executablePath: process.env.CHROMIUM_PATH })
  // Must come before the measurements, because it replaces the playlist and supplies the clips for
  // everything below.
  const clips = await unlockAllEpisodes(browser, service)

  const plays = []
  // The rounds run one after another, so they don't compete for the processor or the network.
  for (let round = 0; round < 2 * ROUNDS; round++)
    plays.push(await measurePlay(browser, service.url, clips[0] ?? ''))
  report(
    'from "Play" to the first frame',
    plays.map(({ appTime }) => appTime),
    plays.map(({ minimalTime }) => minimalTime),
  )

  // The feed and the minimal page get the same list.
  await fillFeed(service, clips.slice(1))
  for (const [name, path] of Object.entries({ player, feed })) {
    const swipes = []
    for (let round = 0; round < ROUNDS; round++)
      swipes.push(await measureSwipes(browser, service.url, path, clips.slice(1)))
    report(
      `from a swipe to the first frame, ${name}`,
      swipes.flatMap(({ appTimes }) => appTimes),
      swipes.flatMap(({ minimalTimes }) => minimalTimes),
    )
  }
  await measureMemory(browser, service.url)
  await browser.close()
  await service.close()
}

main()
