import type { Page } from '@playwright/test'
import { expect, expectTouchable, openHome, readUserId, test } from './app'
import { changeEpisodes, clipInView, expectPlaying, readClip } from './clips'
import { createFinger } from './finger'
import { noCountdown, unlockButton } from './gate'
import type { LocalService } from './localService'

/** Three episodes are free. With the trailer the movie lasts 112 seconds, and the fourth episode begins at 52. */
const series = 'bride_of_the_winter_king_qnv'
const MOVIE = 112
const WIDTH = 844
const HEIGHT = 390

/** In a browser the viewer turns the window. */
const turn = (page: Page, to: 'landscape' | 'portrait') =>
  page.setViewportSize(
    to === 'landscape' ? { width: WIDTH, height: HEIGHT } : { width: HEIGHT, height: WIDTH },
  )

const countSounding = (page: Page) =>
  page.evaluate(
    () => [...document.querySelectorAll('video')].filter(({ paused, muted }) => !paused && !muted).length,
  )

/** The last place that the service has accepted. */
async function readProgress(service: LocalService, userId: string) {
  const { requests } = await service.log()
  const last = requests.findLast(
    ({ route, status, ...request }) =>
      request.userId === userId && route?.startsWith('v3.series.progress') && status === 200,
  )
  return { number: last?.body?.currentEpisodeNumber, seconds: Number(last?.body?.currentPosition) / 1000 }
}

test('a series is seen as a movie, over a break point and across episodes, and goes on upright at its place', async ({
  page,
  service,
}) => {
  await service.setFlags(noCountdown)
  await openHome(page, `/playlist?slug=${series}&episodeNumber=3`)
  await expectPlaying(page, 'episode-03')
  const userId = await readUserId(page)
  await service.grant(userId, { coins: 50 })
  await expect.poll(async () => (await readClip(page)).seconds).toBeGreaterThan(2)

  await turn(page, 'landscape')
  await expectPlaying(page, 'episode-03-wide')
  expect((await readClip(page)).seconds).toBeGreaterThan(2)

  const finger = await createFinger(page)
  // Elsewhere the browser takes such a drag for the way back.
  await finger.drag({ x: 40, y: 200 }, { x: 600, y: 205 })
  await page.waitForTimeout(500)
  await expectPlaying(page, 'episode-03-wide')
  const slider = page.getByRole('slider')
  async function seekTo(seconds: number) {
    await expectTouchable(page)
    const line = await slider.boundingBox()
    if (!line) throw new Error('There is no slider')
    await finger.tap({ x: line.x + (seconds / MOVIE) * line.width, y: line.y + line.height / 2 })
  }
  await seekTo(50)
  await unlockButton(page).click()
  await expectPlaying(page, 'episode-04-wide')

  await seekTo(34)
  await expectPlaying(page, 'episode-02-wide')
  expect((await readClip(page)).seconds).toBeGreaterThan(5)
  await seekTo(95)
  await expect(unlockButton(page)).toBeVisible()
  // On the gate, too.
  await finger.drag({ x: WIDTH - 200, y: 200 }, { x: WIDTH - 20, y: 205 })
  expect(await countSounding(page)).toBe(0)
  await expect(slider).toHaveAttribute('aria-valuetext', '1:04 / 1:52')
  // The slider stands beside the gate.
  await seekTo(34)
  await expectPlaying(page, 'episode-02-wide')
  await expect(unlockButton(page)).toHaveCount(0)

  await turn(page, 'portrait')
  await expectPlaying(page, 'episode-02')
  const { seconds } = await readClip(page)
  expect(seconds).toBeGreaterThan(5)
  expect(await countSounding(page)).toBe(1)
  await clipInView(page).click()
  await page.getByTestId('player-back').click()
  await expect(page.getByRole('tablist').filter({ hasText: 'More' })).toBeVisible()
  const progress = await readProgress(service, userId)
  expect(progress.number).toBe(2)
  expect(progress.seconds).toBeGreaterThanOrEqual(seconds)
  expect(progress.seconds).toBeLessThan(12)
})

/** The number of the page in view, from 0. */
const readPage = (page: Page) =>
  clipInView(page).evaluate((area) => {
    let pages: HTMLElement | null = area as HTMLElement
    while (pages && !pages.style.scrollSnapType) pages = pages.parentElement
    return pages && pages.scrollTop / pages.clientHeight
  })

test('a window that turns under a moving thumb keeps its episode', async ({ page }) => {
  await changeEpisodes(page, ([first]) =>
    Array.from({ length: 30 }, (_, index) => ({
      ...first,
      data: { ...first?.data, id: index + 1, number: index + 1 },
    })),
  )
  await openHome(page, `/playlist?slug=${series}&episodeNumber=10`)
  await expect(clipInView(page)).toHaveCount(1)
  // None ends before the test does.
  await page.evaluate(() => {
    for (const clip of document.querySelectorAll('video')) clip.defaultPlaybackRate = clip.playbackRate = 0.1
  })
  const { down, moveTo, up, swipe } = await createFinger(page)
  for (const to of ['landscape', 'portrait', 'landscape', 'portrait'] as const) {
    await expectTouchable(page)
    await down({ x: 150, y: 200 })
    await moveTo({ x: 150, y: 170 })
    const turning = turn(page, to)
    for (const y of [185, 170, 185, 170]) await moveTo({ x: 150, y })
    await turning
    // Lifted while it moves.
    await moveTo({ x: 150, y: 185 })
    await up()
    await page.waitForTimeout(1000)
    expect(await readPage(page), to).toBe(9)
  }

  // Lifted, it leaves the page sliding on.
  await expectTouchable(page)
  await swipe(600, 300)
  for (const to of ['landscape', 'portrait'] as const) await turn(page, to)
  await page.waitForTimeout(1500)
  // A busy machine turns the window when the next page has come.
  expect([9, 10]).toContain(await readPage(page))
})
