import type { Browser, Page } from '@playwright/test'
import {
  backButton,
  continueWatching,
  expect,
  expectTouchable,
  holdRequests,
  leaveAndReturn,
  openHome,
  openOtherPhone,
  playButton,
  readUserId,
  setVisibility,
  tabBar,
  test,
} from './helpers/app'
import {
  changeEpisodes,
  expectPlaying,
  readPlayingClip,
  seek,
  skipToEnd,
  slowDownClips,
  tapClip,
} from './helpers/clips'
import { noCountdown, openEpisode, readProgressReports, unlockButton } from './helpers/episodes'
import type { LocalService } from './helpers/localService'

const moonbound = '/playlist?slug=moonbound_qnv'

const cover = (page: Page, title: string) => page.getByRole('button', { name: title, exact: true }).last()

const readReportedEpisodes = async (service: LocalService) =>
  (await readProgressReports(service)).map(({ currentEpisodeNumber }) => currentEpisodeNumber)
const readLastEpisode = async (service: LocalService) => (await readReportedEpisodes(service)).at(-1)

/** Opens the app on a second phone of the same viewer. */
const openSecondPhone = async (page: Page, browser: Browser, service: LocalService) =>
  openOtherPhone(browser, service, await page.context().storageState())

async function watchUntil(page: Page, names: string[]) {
  for (const name of names) {
    await skipToEnd(page)
    await expectPlaying(page, name)
  }
}

test('continues with the episode that was unlocked and watched on another phone', async ({
  page,
  browser,
  service,
}) => {
  await service.setFlags(noCountdown)
  await openHome(page)
  await expect(tabBar(page)).toBeVisible()
  await service.grant(await readUserId(page), { coins: 500 })
  await openEpisode(page, 3)
  await expectPlaying(page, 'episode-03')
  await page.goto('/')
  await expect(continueWatching(page)).toBeVisible()

  const other = await openSecondPhone(page, browser, service)
  await openEpisode(other, 4)
  await unlockButton(other).click()
  await expectPlaying(other, 'episode-04')
  await watchUntil(other, ['episode-05', 'episode-06'])
  await expect.poll(() => readLastEpisode(service)).toBe(6)
  await other.context().close()

  await leaveAndReturn(page)
  await continueWatching(page).click()
  await expectPlaying(page, 'episode-06')
  expect(await readLastEpisode(service)).toBe(6)
})

for (const { where, open } of [
  { where: 'on another phone', open: openSecondPhone },
  { where: 'in another tab', open: (page: Page) => page.context().newPage() },
]) {
  test(`moves an open player to the episode that the viewer has reached ${where}`, async ({
    page,
    browser,
    service,
  }) => {
    await openHome(page, `${moonbound}&episodeNumber=1`)
    await expectPlaying(page, 'episode-01')
    await expect.poll(() => readLastEpisode(service)).toBe(1)
    await setVisibility(page, 'hidden')

    const other = await open(page, browser, service)
    await other.goto(moonbound)
    await expectPlaying(other, 'episode-01')
    await watchUntil(other, ['episode-02', 'episode-03'])
    await expect.poll(() => readLastEpisode(service)).toBe(3)
    await other.close()

    const { length } = await readReportedEpisodes(service)
    await setVisibility(page, 'visible')
    await expectPlaying(page, 'episode-03')
    await expect.poll(async () => (await readReportedEpisodes(service)).length).toBeGreaterThan(length)
    expect(new Set((await readReportedEpisodes(service)).slice(length))).toEqual(new Set([3]))
  })
}

test('reports progress to a service that returns none', async ({ page, service }) => {
  await page.route('**/progress/all*', (route) => route.fulfill({ status: 404, json: 'Not found' }))
  await page.route('**/v4/discovery/shelves*', async (route) => {
    const response = await route.fetch()
    await route.fulfill({ response, json: { ...(await response.json()), seriesInProgress: undefined } })
  })
  await openHome(page, `${moonbound}&episodeNumber=2`)
  await expectPlaying(page, 'episode-02')
  await expect.poll(() => readLastEpisode(service)).toBe(2)
})

/** Uses the keyboard to leave the player, because a tap that shows the controls would also pause the clip. */
async function leavePlayer(page: Page) {
  await page.keyboard.press('Tab')
  await backButton(page).press('Enter')
}

async function watchHalfOfTrailer(page: Page) {
  await openHome(page)
  await cover(page, 'Moonbound').click()
  await playButton(page).click()
  await expectPlaying(page, 'trailer')
  await slowDownClips(page)
  await seek(page, 0.52)
  await expect.poll(async () => (await readPlayingClip(page)).seconds).toBeGreaterThan(8.3)
}

for (const { state, isDown } of [
  { state: 'up', isDown: false },
  { state: 'down', isDown: true },
]) {
  test(`resumes at the same position after a restart while the service is ${state}`, async ({
    page,
    service,
  }) => {
    await watchHalfOfTrailer(page)
    await leavePlayer(page)
    await expect(tabBar(page)).toBeVisible()
    await expect
      .poll(async () => (await readProgressReports(service)).at(-1)?.currentPosition)
      .toBeGreaterThan(8300)
    const lastSeconds = Number((await readProgressReports(service)).at(-1)?.currentPosition) / 1000

    if (isDown) await page.route('**/v4/discovery/shelves*', (route) => route.abort())
    await page.reload()
    await continueWatching(page).click()
    await expectPlaying(page, 'trailer')
    const { seconds } = await readPlayingClip(page)
    expect(seconds).toBeGreaterThan(lastSeconds - 0.1)
    expect(seconds).toBeLessThan(lastSeconds + 4)
  })
}

/** Clears all stored data except the viewer's identity. */
async function clearStoredProgress(page: Page) {
  // Clear the data on a page without the app, because the app would store it again.
  await page.goto('/test/mails')
  await page.evaluate(() => {
    for (const key of Object.keys(localStorage)) {
      if (!/^(secure|firebase):/.test(key)) localStorage.removeItem(key)
    }
  })
}

test('resumes at the same position if the app was closed while it played', async ({ page, service }) => {
  await watchHalfOfTrailer(page)
  // The app must report progress while the clip plays, because it can no longer do that after a crash.
  await expect
    .poll(async () => (await readProgressReports(service)).at(-1)?.currentPosition)
    .toBeGreaterThan(8300)
  await page.goto('/')
  await continueWatching(page).click()
  await expectPlaying(page, 'trailer')
  expect((await readPlayingClip(page)).seconds).toBeGreaterThan(8.2)

  // Without stored progress, the app gets the position from the service, whose first two responses are errors.
  await clearStoredProgress(page)
  await page.route('**/v4/discovery/shelves*', () => {})
  await service.planResponse({ route: 'v1.series.progress.all', status: 503, times: 2 })
  await page.goto(`${moonbound}`)
  await expectPlaying(page, 'trailer')
  await expect.poll(async () => (await readPlayingClip(page)).seconds).toBeGreaterThan(8.2)
})

/** Fills the browser's storage with cached responses, until there is no room for a single character. */
const fillStorage = (page: Page) =>
  page.evaluate(() => {
    for (let length = 2 ** 20; length >= 1; ) {
      try {
        const { length: count } = localStorage
        localStorage.setItem(`default:REACT_QUERY_OFFLINE_CACHE:${count}`, 'x'.repeat(length))
      } catch {
        length /= 2
      }
    }
  })

test('resumes at the last episode after a restart during an outage, although the storage was full', async ({
  page,
  context,
}) => {
  await openHome(page, `${moonbound}&episodeNumber=3`)
  await expectPlaying(page, 'episode-03')
  const isPlaylistStored = () => Object.keys(localStorage).some((key) => key.includes('"playlistItems"'))
  await expect.poll(() => page.evaluate(isPlaylistStored)).toBe(true)
  await context.route(/\/api\/qnv|identitytoolkit/, (route) => route.fulfill({ status: 503 }))
  await fillStorage(page)
  await watchUntil(page, ['episode-04', 'episode-05'])
  await page.close()

  const nextLaunch = await context.newPage()
  await nextLaunch.goto(moonbound)
  await expectPlaying(nextLaunch, 'episode-05')
})

test('starts without waiting for saved progress, then continues there when it arrives', async ({
  page,
  service,
}) => {
  await openHome(page, `${moonbound}&episodeNumber=3`)
  await expectPlaying(page, 'episode-03')
  await clearStoredProgress(page)
  const before = (await readProgressReports(service)).length
  await page.route('**/v4/discovery/shelves*', () => {})
  const releaseProgress = await holdRequests(page, '**/series/progress/all*')
  await page.goto(`${moonbound}`)
  await expectPlaying(page, 'trailer')
  releaseProgress()
  await expectPlaying(page, 'episode-03')
  await tapClip(page)
  await backButton(page).click()
  await expect(tabBar(page)).toBeVisible()
  const readNumbers = async () =>
    new Set((await readProgressReports(service)).slice(before).map((report) => report.currentEpisodeNumber))
  await expect.poll(readNumbers).toEqual(new Set([3]))
})

test('opens the gate of the next episode if the last free one was watched to its end', async ({
  page,
  service,
}) => {
  await openHome(page, '/playlist?slug=the_wrong_groom_qnv&episodeNumber=3')
  await expectPlaying(page, 'episode-03')
  await skipToEnd(page)
  for (const _ of [1, 2, 3]) {
    await expect(page.getByRole('button', { name: /Unlock Now|Skip the Wait/ })).toBeVisible()
    // Otherwise Playwright would scroll to another episode while it tries to click.
    await expectTouchable(page)
    await page.getByTestId('player-back').click()
    await continueWatching(page).click()
  }
  await expect(page.getByRole('button', { name: /Unlock Now|Skip the Wait/ })).toBeVisible()
  expect((await readProgressReports(service)).at(-1)).toMatchObject({
    currentEpisodeNumber: 3,
    currentPosition: 12_000,
  })
})

test('reports progress that was made offline as soon as the connection returns', async ({
  page,
  service,
}) => {
  await openHome(page)
  await cover(page, 'Moonbound').click()
  await playButton(page).click()
  await expectPlaying(page, 'trailer')
  await expect.poll(async () => (await readProgressReports(service)).length).toBeGreaterThan(0)

  await page.route('**/progress/**', (route) => route.abort())
  await skipToEnd(page)
  await expectPlaying(page, 'episode-01')
  await slowDownClips(page)
  await seek(page, 0.5)
  await expect.poll(async () => (await readPlayingClip(page)).seconds).toBeGreaterThan(5)
  await tapClip(page)
  await backButton(page).click()
  await expect(tabBar(page)).toBeVisible()

  await page.unroute('**/progress/**')
  await page.reload()
  const readLastReport = async () => (await readProgressReports(service)).at(-1)
  await expect.poll(readLastReport).toMatchObject({ currentEpisodeNumber: 1 })
  expect((await readLastReport())?.currentPosition).toBeGreaterThan(5000)
  await continueWatching(page).click()
  await expectPlaying(page, 'episode-01')
  expect((await readPlayingClip(page)).seconds).toBeGreaterThan(4.9)
})

test('reports the end of a series once, and starts the series again afterwards', async ({
  page,
  service,
}) => {
  await changeEpisodes(page, (items) => items.slice(0, 2))
  await openHome(page, `${moonbound}&episodeNumber=1`)
  await expectPlaying(page, 'episode-01')
  await skipToEnd(page)
  await expect(page).not.toHaveURL(/playlist/)
  const readEnds = async () => (await readProgressReports(service)).filter(({ isCompleted }) => isCompleted)
  await expect.poll(readEnds).toHaveLength(1)
  expect((await readProgressReports(service)).at(-1)).toMatchObject({
    currentEpisodeNumber: 1,
    currentPosition: 0,
    isCompleted: true,
  })

  await page.goto('/')
  await expect(tabBar(page)).toBeVisible()
  await expect(continueWatching(page)).toHaveCount(0)
  await cover(page, 'Moonbound').click()
  await expectPlaying(page, 'trailer')
})
