import type { Browser, Page } from '@playwright/test'
import { expect, leaveAndReturn, openHome, readUserId, setVisibility, test } from './app'
import { expectPlaying, skipToEnd } from './clips'
import { noCountdown, openEpisode, unlockButton } from './gate'
import type { LocalService } from './localService'

const moonbound = '/playlist?slug=moonbound_qnv'
const tabs = (page: Page) => page.getByRole('tablist').filter({ hasText: 'More' })
const continueWatching = (page: Page) =>
  page.getByRole('heading', { name: 'Continue Watching', exact: true }).locator('..').getByRole('button')

/** The same viewer has it, with all that the first one holds by now. */
async function takeSecondPhone(page: Page, browser: Browser, service: LocalService) {
  const { viewport, isMobile, hasTouch, locale } = test.info().project.use
  const storageState = await page.context().storageState()
  const options = { viewport, isMobile, hasTouch, locale, storageState, baseURL: service.url }
  return (await browser.newContext(options)).newPage()
}

/** The numbers of the episodes that the service was told, in their order. */
const readPlaces = async (service: LocalService) =>
  (await service.log()).requests
    .filter(({ route }) => route?.startsWith('v3.series.progress'))
    .map(({ body }) => body?.currentEpisodeNumber)
const readPlace = async (service: LocalService) => (await readPlaces(service)).at(-1)

async function watchUntil(page: Page, names: string[]) {
  for (const name of names) {
    await skipToEnd(page)
    await expectPlaying(page, name)
  }
}

test('what was unlocked and watched on another phone is where the viewer goes on', async ({
  page,
  browser,
  service,
}) => {
  await service.setFlags(noCountdown)
  await openHome(page)
  await expect(tabs(page)).toBeVisible()
  await service.grant(await readUserId(page), { coins: 500 })
  await openEpisode(page, 3)
  await expectPlaying(page, 'episode-03')
  await page.goto('/')
  await expect(continueWatching(page)).toBeVisible()

  const other = await takeSecondPhone(page, browser, service)
  await openEpisode(other, 4)
  await unlockButton(other).click()
  await expectPlaying(other, 'episode-04')
  await watchUntil(other, ['episode-05', 'episode-06'])
  await expect.poll(() => readPlace(service)).toBe(6)
  await other.context().close()

  await leaveAndReturn(page)
  await continueWatching(page).click()
  await expectPlaying(page, 'episode-06')
  expect(await readPlace(service)).toBe(6)
})

for (const { place, open } of [
  { place: 'on another phone', open: takeSecondPhone },
  { place: 'in another tab', open: (page: Page) => page.context().newPage() },
]) {
  test(`a player that was only left follows the viewer, who has gone further ${place}`, async ({
    page,
    browser,
    service,
  }) => {
    await openHome(page, `${moonbound}&episodeNumber=1`)
    await expectPlaying(page, 'episode-01')
    await expect.poll(() => readPlace(service)).toBe(1)
    await setVisibility(page, 'hidden')

    const other = await open(page, browser, service)
    await other.goto(moonbound)
    await expectPlaying(other, 'episode-01')
    await watchUntil(other, ['episode-02', 'episode-03'])
    await expect.poll(() => readPlace(service)).toBe(3)
    await other.close()

    const { length } = await readPlaces(service)
    await setVisibility(page, 'visible')
    await expectPlaying(page, 'episode-03')
    await expect.poll(async () => (await readPlaces(service)).length).toBeGreaterThan(length)
    expect(new Set((await readPlaces(service)).slice(length))).toEqual(new Set([3]))
  })
}

test('a service that does not tell any progress is told it all the same', async ({ page, service }) => {
  await page.route('**/progress/all*', (route) => route.fulfill({ status: 404, json: 'Not found' }))
  await page.route('**/v4/discovery/shelves*', async (route) => {
    const response = await route.fetch()
    await route.fulfill({ response, json: { ...(await response.json()), seriesInProgress: undefined } })
  })
  await openHome(page, `${moonbound}&episodeNumber=2`)
  await expectPlaying(page, 'episode-02')
  await expect.poll(() => readPlace(service)).toBe(2)
})
