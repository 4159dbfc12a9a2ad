import type { Page } from '@playwright/test'
import { expect, expectTouchable, openHome, test } from './helpers/app'
import { expectPlaying, readPlayingClip, skipToEnd } from './helpers/clips'
import { createFinger } from './helpers/finger'
import type { LocalService } from './helpers/localService'

const group = (seriesId: number, seriesSlug: string, ...clips: string[]) => ({
  seriesId,
  seriesSlug,
  title: `Series ${seriesId}`,
  summary: 'They had agreed on everything.',
  seriesCoverUrl: '',
  shareCount: 12_345,
  items: clips.map((clip, index) => ({ id: index + 1, videoUrl: `/test/media/${seriesSlug}/${clip}.mp4` })),
})

/** Fills the feed with two series: one with three clips and one with a single clip. */
const planClips = (service: LocalService) =>
  service.planResponse({
    route: 'v1.forYou.getForYouItemGroups',
    times: 100,
    status: 200,
    body: [
      group(1, 'moonbound_qnv', 'episode-01', 'episode-02', 'episode-03'),
      group(2, 'the_wrong_groom_qnv', 'trailer'),
    ],
  })

const openTab = (page: Page, name: string) => page.getByRole('tab', { name }).click()

async function openFeed(page: Page) {
  await openHome(page)
  await openTab(page, 'For You')
  await page.getByTestId('swipe-up-hint').click()
  await expect(page.getByTestId('swipe-up-hint')).toHaveCount(0)
}

const countPlaying = (page: Page) =>
  page.evaluate(() => [...document.querySelectorAll('video')].filter(({ paused }) => !paused).length)

test('alternates between series, and continues with the next clip at the next visit', async ({
  page,
  service,
}) => {
  await planClips(service)
  await openHome(page)
  await openTab(page, 'For You')
  const { swipe } = await createFinger(page)
  await expectTouchable(page)
  await expect(page.getByTestId('swipe-up-hint')).toBeVisible()
  for (const clip of ['trailer', 'episode-02']) {
    await swipe(600, 150)
    await expectPlaying(page, clip)
    await expect.poll(() => countPlaying(page)).toBe(1)
  }
  await swipe(150, 600)
  await expectPlaying(page, 'trailer')
  expect((await readPlayingClip(page)).seconds).toBeLessThan(5)

  await page.reload()
  await expectPlaying(page, 'episode-03')
})

test('pauses while another tab is open, and opens the series of a clip', async ({ page, service }) => {
  await planClips(service)
  await openFeed(page)
  await expectPlaying(page, 'episode-01')
  const tapArea = page.getByTestId('video-tap-area').first()
  await tapArea.click({ position: { x: 195, y: 300 } })
  await expect.poll(() => countPlaying(page)).toBe(0)
  await tapArea.click({ position: { x: 195, y: 300 } })
  await expectPlaying(page, 'episode-01')

  // A clip restarts when it has ended.
  await skipToEnd(page)
  await expectPlaying(page, 'episode-01')
  await expect.poll(async () => (await readPlayingClip(page)).seconds).toBeLessThan(5)

  await openTab(page, 'Home')
  await expect.poll(() => countPlaying(page)).toBe(0)
  await openTab(page, 'For You')
  await expectPlaying(page, 'episode-01')

  // Wait until the screen accepts taps. Otherwise Playwright would scroll to the next clip when it retries the click.
  await expectTouchable(page)
  await page.getByRole('button', { name: 'Watch Now' }).first().click()
  await expect(page).toHaveURL(/playlist.*moonbound_qnv/)
  await expect.poll(() => countPlaying(page)).toBe(1)
  await expect.poll(() => service.eventNames()).toContain('for_you-series_played')
})

test('loads the feed automatically after failures', async ({ page }) => {
  const feed = '**/for-you/items*'
  await page.route(feed, (route) => route.fulfill({ status: 500, body: 'No' }))
  await openHome(page)
  await openTab(page, 'For You')
  await expect(page.getByText('Something went wrong')).toBeVisible()
  await page.unroute(feed)
  await expect.poll(() => countPlaying(page)).toBe(1)
})

test('requests more clips at the end of the feed, and never shows the poster of another clip', async ({
  page,
  service,
}) => {
  const feed = '**/for-you/items'
  const clips = ['episode-01', 'episode-02', 'trailer', 'episode-03'].map((clip, index) => ({
    ...group(index + 1, 'moonbound_qnv', clip),
    seriesCoverUrl: `/cover-${index}.svg`,
  }))
  await service.planResponse({ route: 'v1.forYou.getForYouItemGroups', times: 100, status: 200, body: clips })
  const picture =
    '<svg xmlns="http://www.w3.org/2000/svg" width="9" height="16"><rect width="9" height="16"/></svg>'
  await page.route('**/cover-*.svg', (route) =>
    route.fulfill({ contentType: 'image/svg+xml', body: picture }),
  )
  // The last clip and its poster never finish loading.
  for (const url of ['**/cover-3.svg', '**/episode-03.mp4']) await page.route(url, () => {})
  await openFeed(page)
  await expectPlaying(page, 'episode-01')

  await page.route(feed, (route) => route.abort())
  const { swipe } = await createFinger(page)
  for (const clip of ['episode-02', 'trailer']) {
    await swipe(600, 150)
    await expectPlaying(page, clip)
  }
  // After a swipe at the end of the feed, the app ignores further ones for 500 ms. Wait with a timer in the page,
  // because a busy machine delays it as much as the app.
  const waitForNextRequest = () => page.evaluate(() => new Promise((resolve) => setTimeout(resolve, 500)))
  await waitForNextRequest()
  const failure = page.waitForEvent('requestfailed', (request) => request.url().includes('for-you/items'))
  await swipe(600, 150)
  await failure
  const poster = page.locator('[data-testid="video-poster"]:not([inert] *)')
  await expect(poster).toHaveCSS('opacity', '1')
  await expect(poster.locator('img[src*="cover-0"]')).toHaveCount(0)

  // The app requests the feed again automatically.
  const response = page.waitForResponse(feed)
  await page.unroute(feed)
  await response
  // The first swipe has no effect if the new clips aren't in the feed yet.
  await expect(async () => {
    await swipe(600, 150)
    expect((await readPlayingClip(page)).name).toBeTruthy()
  }).toPass()
})

test('stays silent if the feed arrives after its tab was left', async ({ page, service }) => {
  await service.planResponse({ route: 'v1.forYou.getForYouItemGroups', delayMs: 4000 })
  await openHome(page)
  await openTab(page, 'For You')
  await expect(page.getByRole('heading', { name: 'For You' })).toBeVisible()
  await openTab(page, 'Home')
  await expect(page.getByTestId('video-tap-area').first()).toBeAttached()
  await page.waitForTimeout(1000)
  expect(await countPlaying(page)).toBe(0)
  await openTab(page, 'For You')
  await expect.poll(() => countPlaying(page)).toBe(1)
})

test('waits between attempts to load a clip that fails', async ({ page, service }) => {
  await planClips(service)
  const requests: number[] = []
  await page.route('**/moonbound_qnv/episode-01.mp4', (route) => {
    requests.push(Date.now())
    return route.fulfill({ status: 404 })
  })
  await openHome(page)
  await openTab(page, 'For You')
  await expect(page.getByText('Something went wrong')).toBeVisible()
  await expect(page.getByTestId('swipe-up-hint')).toHaveCount(0)
  await page.waitForTimeout(3000)
  expect(requests.length).toBeGreaterThan(2)
  expect(requests.length).toBeLessThan(8)
})
