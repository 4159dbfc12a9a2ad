import type { Page } from '@playwright/test'
import { expect, expectTouchable, openHome, readUserId, tabBar, test } from './helpers/app'
import { changeEpisodes, clipInView, expectPlaying, readPlayingClip } from './helpers/clips'
import { noCountdown, unlockButton } from './helpers/episodes'
import { createFinger } from './helpers/finger'
import type { LocalService } from './helpers/localService'

/** A series with three free episodes. */
const series = 'bride_of_the_winter_king_qnv'
const MOVIE_SECONDS = 112
const WIDTH = 844
const HEIGHT = 390

/** In a browser, the app enters movie mode when the window becomes wider than high. */
const turnWindow = (page: Page, to: 'landscape' | 'portrait') =>
  page.setViewportSize(
    to === 'landscape' ? { width: WIDTH, height: HEIGHT } : { width: HEIGHT, height: WIDTH },
  )

const countSounding = (page: Page) =>
  page.evaluate(
    () => [...document.querySelectorAll('video')].filter(({ paused, muted }) => !paused && !muted).length,
  )

/** The latest progress that the service has accepted. */
async function readProgress(service: LocalService, userId: string) {
  const { requests } = await service.log()
  const last = requests.findLast(
    ({ route, status, ...request }) =>
      request.userId === userId && route?.startsWith('v3.series.progress') && status === 200,
  )
  return { number: last?.body?.currentEpisodeNumber, seconds: Number(last?.body?.currentPosition) / 1000 }
}

test('plays a series as one movie, unlocks episodes in it, and keeps the position when it is left', async ({
  page,
  service,
}) => {
  await service.setFlags(noCountdown)
  await openHome(page, `/playlist?slug=${series}&episodeNumber=3`)
  await expectPlaying(page, 'episode-03')
  const userId = await readUserId(page)
  await service.grant(userId, { coins: 50 })
  await expect.poll(async () => (await readPlayingClip(page)).seconds).toBeGreaterThan(2)

  await turnWindow(page, 'landscape')
  await expectPlaying(page, 'episode-03-wide')
  expect((await readPlayingClip(page)).seconds).toBeGreaterThan(2)

  const finger = await createFinger(page)
  // On other screens, this drag would be the browser's gesture for back navigation. Here it must have no effect.
  await finger.drag({ x: 40, y: 200 }, { x: 600, y: 205 })
  await page.waitForTimeout(500)
  await expectPlaying(page, 'episode-03-wide')
  const slider = page.getByRole('slider')
  async function seekTo(seconds: number) {
    await expectTouchable(page)
    const track = await slider.boundingBox()
    if (!track) throw new Error('There is no slider')
    await finger.tap({ x: track.x + (seconds / MOVIE_SECONDS) * track.width, y: track.y + track.height / 2 })
  }
  // Episode 3 ends at 52 seconds. Then the unlock button of episode 4 appears.
  await seekTo(50)
  await unlockButton(page).click()
  await expectPlaying(page, 'episode-04-wide')

  await seekTo(34)
  await expectPlaying(page, 'episode-02-wide')
  expect((await readPlayingClip(page)).seconds).toBeGreaterThan(5)
  await seekTo(95)
  await expect(unlockButton(page)).toBeVisible()
  // A drag must have no effect while the unlock button is shown.
  await finger.drag({ x: WIDTH - 200, y: 200 }, { x: WIDTH - 20, y: 205 })
  expect(await countSounding(page)).toBe(0)
  await expect(slider).toHaveAttribute('aria-valuetext', '1:04 / 1:52')
  // The unlock button doesn't cover the slider, so the viewer can return to an unlocked episode.
  await seekTo(34)
  await expectPlaying(page, 'episode-02-wide')
  await expect(unlockButton(page)).toHaveCount(0)

  await turnWindow(page, 'portrait')
  await expectPlaying(page, 'episode-02')
  const { seconds } = await readPlayingClip(page)
  expect(seconds).toBeGreaterThan(5)
  expect(await countSounding(page)).toBe(1)
  await clipInView(page).click()
  await page.getByTestId('player-back').click()
  await expect(tabBar(page)).toBeVisible()
  const progress = await readProgress(service, userId)
  expect(progress.number).toBe(2)
  expect(progress.seconds).toBeGreaterThanOrEqual(seconds)
  expect(progress.seconds).toBeLessThan(12)
})

/** Returns the index of the episode in view. */
const readPageIndex = (page: Page) =>
  clipInView(page).evaluate((area) => {
    let pages: HTMLElement | null = area as HTMLElement
    while (pages && !pages.style.scrollSnapType) pages = pages.parentElement
    return pages && pages.scrollTop / pages.clientHeight
  })

test('stays at the episode if the window is turned during a swipe', async ({ page }) => {
  await changeEpisodes(page, ([first]) =>
    Array.from({ length: 30 }, (_, index) => ({
      ...first,
      data: { ...first?.data, id: index + 1, number: index + 1 },
    })),
  )
  await openHome(page, `/playlist?slug=${series}&episodeNumber=10`)
  await expect(clipInView(page)).toHaveCount(1)
  // Slow all clips down, so that none ends during the test.
  await page.evaluate(() => {
    for (const clip of document.querySelectorAll('video')) clip.defaultPlaybackRate = clip.playbackRate = 0.1
  })
  const { down, moveTo, up, swipe } = await createFinger(page)
  for (const to of ['landscape', 'portrait', 'landscape', 'portrait'] as const) {
    await expectTouchable(page)
    await down({ x: 150, y: 200 })
    await moveTo({ x: 150, y: 170 })
    const turning = turnWindow(page, to)
    for (const y of [185, 170, 185, 170]) await moveTo({ x: 150, y })
    await turning
    // Keep the finger moving until it is lifted, as in a real swipe.
    await moveTo({ x: 150, y: 185 })
    await up()
    await page.waitForTimeout(1000)
    expect(await readPageIndex(page), to).toBe(9)
  }

  // Turn the window while the page is still sliding after a swipe.
  await expectTouchable(page)
  await swipe(600, 300)
  for (const to of ['landscape', 'portrait'] as const) await turnWindow(page, to)
  await page.waitForTimeout(1500)
  // On a busy machine, the swipe may reach the next page before the window is turned.
  expect([9, 10]).toContain(await readPageIndex(page))
})
