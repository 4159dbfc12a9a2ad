// How soon a picture moves, on the production build: after the tap on "Play" and after a swipe, each against a bare
// page that plays the same clips from the same service in the same run.
import { type Browser, chromium, type Page } from '@playwright/test'
import { createFinger } from '../../e2e/finger'
import { type LocalService, startLocalService } from '../../e2e/localService'
import type { SeriesPlaylist } from '../../src/contract/records/playlist'

const ROUNDS = 4
const SWIPES_PER_ROUND = 10
const LONG_RUN = 100

const sleep = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))
const part = (values: number[], share: number) =>
  [...values].sort((a, b) => a - b)[Math.floor((values.length - 1) * share)] ?? Number.NaN

function report(name: string, app: number[], bare: number[]) {
  const show = (values: number[]) =>
    `median ${Math.round(part(values, 0.5))} ms, 95 % under ${Math.round(part(values, 0.95))} ms`
  const ratio = part(app, 0.5) / part(bare, 0.5)
  console.log(`${name}: ${show(app)}; bare page: ${show(bare)}; ${ratio.toFixed(2)} times`)
}

declare global {
  interface Window {
    tappedAt: number
    /** Ms from the given moment to the next picture of the clip that isn't the one it stands at. */
    untilItMoves: (video: HTMLVideoElement, since: number) => Promise<number>
    swipeTimes: number[]
    playInTurn: (clips: string[]) => Promise<number[]>
  }
}

/** Runs in every measured page. */
function watchVideos() {
  addEventListener('pointerdown', () => (window.tappedAt = performance.now()), true)
  window.untilItMoves = (video, since) =>
    new Promise((resolve) => {
      const { currentTime } = video
      const look: VideoFrameRequestCallback = (_, frame) => {
        if (frame.mediaTime > currentTime + 0.001) resolve(frame.expectedDisplayTime - since)
        else video.requestVideoFrameCallback(look)
      }
      video.requestVideoFrameCallback(look)
    })
}

/** Three plain elements that take turns, each with its clip loaded before it is shown. */
const barePage = `<!doctype html><body style="margin:0;background:#000"><button style="font-size:40px">Play</button><script>
  const style = 'position:fixed;inset:0;width:100%;height:100%;object-fit:contain'
  const make = () => Object.assign(document.createElement('video'), { playsInline: true, preload: 'auto' })
  document.querySelector('button').onclick = () => {
    const video = make()
    video.style = style
    document.body.append(video)
    video.src = new URLSearchParams(location.search).get('clip')
    video.play()
  }
  window.playInTurn = async (clips) => {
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
      times.push(await untilItMoves(video, start))
      if (turn > 1 && clips[turn + 1]) next.src = clips[turn + 1]
      await new Promise((resolve) => setTimeout(resolve, 1200))
    }
    return times
  }
</script>`

async function openPage(browser: Browser, url: string) {
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
  })
  const page = await context.newPage()
  await page.addInitScript(() => localStorage.setItem('secure:didCompleteOnboarding', 'true'))
  // The compiler marks named functions with it, also in those that run in the page.
  await page.addInitScript('globalThis.__name = (marked) => marked')
  await page.addInitScript(watchVideos)
  await page.route('**/bare?*', (route) => route.fulfill({ contentType: 'text/html', body: barePage }))
  await page.goto(url)
  return { context, page }
}

const timeFromTap = async (page: Page) => {
  await page.waitForFunction(() => [...document.querySelectorAll('video')].some((video) => !video.paused))
  return page.evaluate(() => {
    const playing = [...document.querySelectorAll('video')].find((video) => !video.paused)
    return playing ? window.untilItMoves(playing, window.tappedAt) : Number.NaN
  })
}

async function measurePlay(browser: Browser, url: string, clip: string) {
  const app = await openPage(browser, url)
  await app.page.getByRole('button', { name: 'Signed by the Billionaire' }).first().tap()
  await sleep(1500)
  await app.page.getByRole('button', { name: 'Play', exact: true }).last().tap()
  const appTime = await timeFromTap(app.page)
  await app.context.close()

  const bare = await openPage(browser, `${url}/bare?clip=${encodeURIComponent(clip)}`)
  await bare.page.getByRole('button').tap()
  const bareTime = await timeFromTap(bare.page)
  await bare.context.close()
  return { appTime, bareTime }
}

/** Notes for each swipe the time from the page's arrival until its clip moves. */
function watchSwipes() {
  window.swipeTimes = []
  let arrived = 0
  const measure = ({ target }: Event) => {
    if (!(target instanceof HTMLElement) || !target.querySelector('video')) return
    const distance = target.scrollTop / target.clientHeight
    const page = Math.round(distance)
    if (page === arrived || Math.abs(distance - page) > 0.01) return
    arrived = page
    const now = performance.now()
    const isInView = (video: HTMLVideoElement) => Math.abs(video.getBoundingClientRect().top) < 100
    const shown = [...document.querySelectorAll('video')].find(isInView)
    if (shown) void window.untilItMoves(shown, now).then((time) => window.swipeTimes.push(time))
  }
  document.addEventListener('scroll', measure, true)
}

const player = '/playlist?slug=signed_by_the_billionaire_qnv&episodeNumber=1'
const feed = '/for-you'

async function openClips(browser: Browser, url: string) {
  const { context, page } = await openPage(browser, url)
  await page.waitForFunction(() =>
    [...document.querySelectorAll('video')].some((video) => video.currentTime > 0),
  )
  // On the feed's first visit a hint lies over it for a while.
  await page.getByTestId('swipe-up-hint').waitFor({ state: 'detached' })
  // The first touch brings the sound, which costs time at each start.
  const { swipe } = await createFinger(page)
  await page.touchscreen.tap(195, 400)
  await page.touchscreen.tap(195, 400)
  await page.evaluate(watchSwipes)
  await sleep(1500)
  return { context, page, swipe }
}

async function measureSwipes(browser: Browser, url: string, path: string, clips: string[]) {
  const { context, page, swipe } = await openClips(browser, url + path)
  for (let count = 0; count < SWIPES_PER_ROUND; count++) {
    await swipe(680, 180)
    await sleep(1800)
  }
  const appTimes = await page.evaluate(() => window.swipeTimes)
  await context.close()

  const bare = await openPage(browser, `${url}/bare?`)
  await bare.page.touchscreen.tap(195, 700)
  const bareTimes = await bare.page.evaluate(
    (all) => window.playInTurn(all),
    clips.slice(0, SWIPES_PER_ROUND + 1),
  )
  await bare.context.close()
  return { appTimes, bareTimes: bareTimes.slice(1) }
}

async function measureLongRun(browser: Browser, url: string) {
  const { context, page, swipe } = await openClips(browser, url + player)
  const session = await context.newCDPSession(page)
  const readMemory = async () => {
    await session.send('HeapProfiler.collectGarbage')
    return (await session.send('Runtime.getHeapUsage')).usedSize / 1e6
  }
  const frames = { dropped: 0, all: 0 }
  let early = 0
  for (let count = 1; count <= LONG_RUN; count++) {
    const isForward = count <= LONG_RUN / 2
    await swipe(isForward ? 680 : 180, isForward ? 180 : 680)
    await sleep(1500)
    const quality = await page.evaluate(() => {
      const playing = [...document.querySelectorAll('video')].find((video) => !video.paused)
      const { droppedVideoFrames = 0, totalVideoFrames = 0 } = playing?.getVideoPlaybackQuality() ?? {}
      return { droppedVideoFrames, totalVideoFrames }
    })
    frames.dropped += quality.droppedVideoFrames
    frames.all += quality.totalVideoFrames
    if (count === 10) early = await readMemory()
  }
  const dropped = (100 * frames.dropped) / frames.all
  console.log(`${LONG_RUN} swipes: ${dropped.toFixed(1)} % of ${frames.all} frames dropped`)
  console.log(
    `memory: ${early.toFixed(1)} MB after 10 swipes, ${(await readMemory()).toFixed(1)} MB after all`,
  )
  await context.close()
}

/** The playlist with every episode open: a swipe never meets a locked one. */
async function openAllEpisodes(browser: Browser, service: LocalService) {
  const { context, page } = await openPage(browser, service.url)
  const answer = page.waitForResponse(/\/api\/.*\/playlist/)
  await page.goto(`${service.url}/playlist?slug=signed_by_the_billionaire_qnv`)
  const playlist: SeriesPlaylist = await (await answer).json()
  await context.close()

  const open = playlist.playlistItems.filter(({ data }) => data.protectedStreamUrl && data.number > 0)
  for (const [index, { data }] of playlist.playlistItems.entries()) {
    const { protectedStreamUrl } = (open[index % open.length] ?? { data }).data
    // Each episode has an address of its own, as real ones do: the browser's cache must not help.
    data.protectedStreamUrl = `${protectedStreamUrl}&episode=${data.number}`
  }
  await service.planResponse({ route: 'v4.series.seriesPlaylist', times: 1000, status: 200, body: playlist })
  return playlist.playlistItems.map(({ data }) => data.protectedStreamUrl)
}

/** The same clips, each of a series of its own. */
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
  const clips = await openAllEpisodes(browser, service)

  const plays = []
  for (let round = 0; round < 2 * ROUNDS; round++)
    plays.push(await measurePlay(browser, service.url, clips[0] ?? ''))
  report(
    '"Play" to first frame',
    plays.map(({ appTime }) => appTime),
    plays.map(({ bareTime }) => bareTime),
  )

  await fillFeed(service, clips.slice(1))
  for (const [name, path] of Object.entries({ player, feed })) {
    const swipes = []
    for (let round = 0; round < ROUNDS; round++)
      swipes.push(await measureSwipes(browser, service.url, path, clips.slice(1)))
    report(
      `swipe to moving frame, ${name}`,
      swipes.flatMap(({ appTimes }) => appTimes),
      swipes.flatMap(({ bareTimes }) => bareTimes),
    )
  }
  await measureLongRun(browser, service.url)
  await browser.close()
  await service.close()
}

main()
