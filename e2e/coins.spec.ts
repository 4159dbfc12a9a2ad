import type { Page } from '@playwright/test'
import { expect, leaveAndReturn, openHome, playButton, tabBar, test } from './helpers/app'
import { skipToEnd } from './helpers/clips'
import {
  countUnlocks,
  expectStarted,
  noCountdown,
  openEpisode,
  openLockedEpisode,
  readStartedEpisodes,
  unlockButton,
  unlockRoute,
} from './helpers/episodes'

const autoUnlock = (page: Page) => page.getByRole('checkbox', { name: 'Auto-unlock next episode' })
const dialog = (page: Page) => page.getByRole('dialog')

test('unlocks an episode with coins and rewards together', async ({ page, service }) => {
  await service.setFlags(noCountdown)
  await openLockedEpisode(page, service, { coins: 20, bonus: 20 })
  await expect(page.getByText('30 Coins')).toBeVisible()
  await expect(page.getByText('40', { exact: true })).toBeVisible()
  await unlockButton(page).click()
  await expectStarted(service, 4)
  await expect(unlockButton(page)).toHaveCount(0)

  for (const _ of ['next episode', 'reload']) {
    await openEpisode(page, 5)
    await expect(page.getByText('10', { exact: true })).toBeVisible()
  }
  await expect.poll(() => countUnlocks(service)).toBe(1)
})

test('auto-unlock buys the next episode in advance, until it is turned off', async ({ page, service }) => {
  await service.setFlags(noCountdown)
  const userId = await openLockedEpisode(page, service, { coins: 70 })
  await unlockButton(page).click()
  await expectStarted(service, 4)
  await expect.poll(() => countUnlocks(service)).toBe(2)
  await page.mouse.wheel(0, 844)
  await expectStarted(service, 5)
  await expect(unlockButton(page)).toHaveCount(0)

  // Auto-unlock spends no bonus coins, so the viewer has to press the unlock button.
  await service.grant(userId, { bonus: 60 })
  await openEpisode(page, 6)
  await expect(autoUnlock(page)).toBeChecked()
  await autoUnlock(page).click()
  await unlockButton(page).click()
  await expectStarted(service, 6)

  await service.grant(userId, { coins: 100 })
  await openEpisode(page, 7)
  await expect(unlockButton(page)).toBeVisible()
  await expect(autoUnlock(page)).not.toBeChecked()
  await expect.poll(() => countUnlocks(service)).toBe(3)
})

test('auto-unlock buys nothing if it is turned on and off again before the service responds', async ({
  page,
  service,
}) => {
  const changeRoute = 'v1.series.updateAutoUnlock'
  await service.setFlags(noCountdown)
  await openLockedEpisode(page, service, { coins: 200 })
  await openEpisode(page, 3)
  await expect.poll(() => service.requestsTo('v3.series.progress.update')).not.toHaveLength(0)

  await page.goto('/more/series-auto-unlock')
  const toggle = page.getByRole('switch', { name: 'The Wrong Groom' })
  await service.planResponse({ route: changeRoute, delayMs: 1500 })
  await toggle.click()
  await expect(toggle).toBeChecked()
  await toggle.click()
  const sentValues = async () => (await service.requestsTo(changeRoute)).map(({ body }) => body?.autoUnlock)
  await expect.poll(sentValues).toHaveLength(2)
  expect(await sentValues()).toEqual([true, false])
  await expect(toggle).not.toBeChecked()

  await openEpisode(page, 4)
  await expect(unlockButton(page)).toBeVisible()
  await expect(autoUnlock(page)).not.toBeChecked()
  expect(await countUnlocks(service)).toBe(0)
})

test('announces a changed price once, and charges it at the next press of the unlock button', async ({
  page,
  service,
}) => {
  await service.setFlags(noCountdown)
  // The first response still has an old price of 20 coins, although the episode now costs 30.
  await page.route(
    /v4\/series\/\d+\/playlist/,
    async (route) => {
      const response = await route.fetch()
      await route.fulfill({ response, body: (await response.text()).replaceAll('"cost":30', '"cost":20') })
    },
    { times: 1 },
  )
  await openLockedEpisode(page, service, { coins: 50 })
  await page.getByText('20 Coins').waitFor()
  await unlockButton(page).click()
  await expect(dialog(page)).toContainText('Episode price was updated from 20 to 30 coins')
  await dialog(page).getByRole('button', { name: 'OK' }).click()
  await expect(dialog(page)).toHaveCount(0)
  await expect(page.getByText('30 Coins')).toBeVisible()
  await unlockButton(page).click()
  await expectStarted(service, 4)
})

test('shows an error and charges nothing if the service refuses the unlock', async ({ page, service }) => {
  await service.setFlags(noCountdown)
  await openLockedEpisode(page, service, { coins: 50 })
  await service.planResponse({ route: unlockRoute, status: 403, body: {} })
  await unlockButton(page).click()
  await expect(dialog(page)).toContainText('Something went wrong')
  await dialog(page).getByRole('button', { name: 'OK' }).click()
  await expect(dialog(page)).toHaveCount(0)
  await expect(page.getByText('50', { exact: true })).toBeVisible()
  await expect.poll(() => countUnlocks(service)).toBe(1)
})

test('charges an unlock once although its response is lost', async ({ page, service }) => {
  await service.setFlags(noCountdown)
  await openLockedEpisode(page, service, { coins: 50 })
  // Abort the response in the browser. If the service closed the connection, the browser would repeat the request.
  await page.route(
    '**/unlock',
    async (route) => {
      await route.fetch()
      await route.abort()
    },
    { times: 2 },
  )
  await unlockButton(page).click()
  await expectStarted(service, 4)
  await expect.poll(() => countUnlocks(service)).toBe(3)
  await openEpisode(page, 5)
  await expect(page.getByText('20', { exact: true })).toBeVisible()
})

test('buys the next episode automatically although all responses to the first unlock are lost', async ({
  page,
  service,
}) => {
  await service.setFlags(noCountdown)
  await openLockedEpisode(page, service, { coins: 70 })
  await page.route(
    '**/unlock',
    async (route) => {
      await route.fetch()
      await route.abort()
    },
    { times: 4 },
  )
  await unlockButton(page).click()
  await expect(dialog(page)).toContainText('Something went wrong')
  await dialog(page).getByRole('button', { name: 'OK' }).click()
  await expectStarted(service, 4)
  await expect.poll(() => countUnlocks(service)).toBe(5)
  await page.mouse.wheel(0, 844)
  await expectStarted(service, 5)
})

test('lets the viewer try again if the device is offline', async ({ page, service }) => {
  await service.setFlags(noCountdown)
  await openLockedEpisode(page, service, { coins: 50 })
  await expect(unlockButton(page)).toBeVisible()
  await page.route('**/api/qnv/**', (route) => route.abort())
  await unlockButton(page).click()
  await expect(dialog(page)).toContainText('Something went wrong')
  await dialog(page).getByRole('button', { name: 'OK' }).click()
  await page.unroute('**/api/qnv/**')
  await unlockButton(page).click()
  await expectStarted(service, 4)
})

test('unlocks episodes without coins after the waiting time, even after a restart', async ({
  page,
  service,
}) => {
  await service.setFlags({
    testWaitTimerMetadata: {
      variant: 'short',
      payload: { numberOfEpisodesToUnlockAfterWaitTime: 2, waitTimeInMinutes: 0.25 },
    },
  })
  await openLockedEpisode(page, service, {})
  await expect(page.getByRole('timer')).toContainText('0:00:')
  await page.reload()
  await expectStarted(service, 4)
  await expect.poll(() => service.requestsTo('v5.series.progress.startCountdown')).toHaveLength(1)
  await openEpisode(page, 5)
  await expectStarted(service, 5)
})

test('starts another waiting time after the first one', async ({ page, service }) => {
  await service.setFlags({
    testWaitTimerMetadata: {
      variant: 'shortest',
      payload: { numberOfEpisodesToUnlockAfterWaitTime: 1, waitTimeInMinutes: 0.05 },
    },
  })
  await openLockedEpisode(page, service, {})
  await expectStarted(service, 4)
  await page.mouse.wheel(0, 844)
  await expectStarted(service, 5)
  await expect(dialog(page)).toHaveCount(0)
  expect(await countUnlocks(service)).toBe(2)
  const ends = (await service.eventNames()).filter((name) => name === 'countdown-timer-done')
  expect(ends).toHaveLength(2)
})

test('hides the countdown while the clock of the device is wrong', async ({ page, service }) => {
  const message = page.getByText(/Your device's time is incorrect/)
  await openLockedEpisode(page, service, {})
  await expect(page.getByRole('timer')).toBeVisible()
  await service.moveClock(3_600_000)
  await leaveAndReturn(page)
  await expect(message).toBeVisible()
  await expect(page.getByRole('timer')).toHaveCount(0)
  await service.moveClock(0)
  await leaveAndReturn(page)
  await expect(page.getByRole('timer')).toBeVisible()
  await expect(message).toHaveCount(0)
})

test('asks for a rating at the end of a series, then opens the next series, and the home screen after Back', async ({
  page,
  service,
}) => {
  // Shorten the series to its trailer, so that it ends soon.
  await page.route(
    /v4\/series\/\d+\/playlist/,
    async (route) => {
      const response = await route.fetch()
      const playlist = await response.json()
      const playlistItems = playlist.playlistItems.slice(0, 1)
      await route.fulfill({ response, json: { ...playlist, playlistItems } })
    },
    { times: 1 },
  )
  await openHome(page)
  await page.getByRole('button', { name: 'The Wrong Groom' }).first().click()
  await playButton(page).click()
  await expectStarted(service, 0)
  const finished = page.url()
  await skipToEnd(page)

  await expect(page.getByText("Loving what you're watching?")).toBeVisible()
  await page.getByRole('button', { name: 'Dismiss' }).last().click()
  await expect(page).toHaveURL(/recommendation/)
  await expect(page).toHaveURL(/playlist.*source=recommendation_screen/)
  expect(page.url()).not.toBe(finished)
  await expect.poll(async () => (await readStartedEpisodes(service)).length).toBe(2)
  await page.goBack()
  await expect(tabBar(page)).toBeVisible()
})
